#include "client/model/StageProgress.h"

#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"

namespace game {

void markNewStages(const UserDataManager::ActInfos& old, const UserDataManager::ActInfos& now) {
    if (old.empty()) return; // the first load would mark everything
    for (auto& [key, act] : now) {
        auto* known = old.find(key);
        for (auto& [number, stage] : act->stageInfos)
            if (!known || !(*known)->stageInfos.contains(number)) stage->bNewStage = true;
    }
}

} // namespace game
