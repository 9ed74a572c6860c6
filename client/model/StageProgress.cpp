#include "client/model/StageProgress.h"

#include <utility>

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"

namespace game {

void markNewStages(const UserDataManager::ActInfos& old, const UserDataManager::ActInfos& now) {
    if (old.empty()) return; // nothing was known yet, so every stage would count as new
    for (auto& [key, act] : now) {
        const auto* known = old.find(key);
        for (auto& [number, stage] : act->stageInfos) {
            const auto* before = known ? (*known)->stageInfos.find(number) : nullptr;
            stage->bNewStage |= !before || (*before)->bNewStage;
        }
    }
}

std::optional<WorldDungeonRewardData> nextStoryStage(const UserDataManager& player) {
    std::optional<WorldDungeonRewardData> next;
    for (auto& row : GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::DUNGEON)) {
        const auto progress = player.GetStageInfo(row.world, row.act, row.stage, row.difficulty);
        if (!progress || progress->clear) continue;
        const auto order = [](const WorldDungeonRewardData& stage) {
            return std::tuple(stage.difficulty, stage.act, stage.stage);
        };
        if (!next || order(row) < order(*next)) next = row;
    }
    return next;
}

void rememberStage(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    if (world == WORLD_TYPE::ADVENT) PlayerPrefsScript::SetInt("LastAdventTap", act);
    if (world != WORLD_TYPE::DUNGEON) return;
    PlayerPrefsScript::SetInt("LastAct", act);
    PlayerPrefsScript::SetInt("LastStage", stage);
    PlayerPrefsScript::SetInt("LastDifficult", static_cast<int>(difficulty));
}

} // namespace game
