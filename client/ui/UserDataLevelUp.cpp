// How the player learns of new levels.
#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Levels.h"
#include "client/model/DungeonRules.h"
#include "client/model/OpenedNews.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"

namespace game {

static Object* openPanel(int level) {
    const auto& tables = GameDataTable::Instance();
    const int before = tables.GetUserExpData(std::max(level - 1, 1))->MaxKeyValue;
    return UtilFunctions::CreateLevelUpPanel(level, before, tables.GetUserExpData(level)->MaxKeyValue,
                                             UtilFunctions::RewardType::Reward_Cash,
                                             Constants::GetLevelupReward(level));
}

void UserDataManager::ShowUserLevelUpResult() {
    if (std::exchange(hasUserLevelUpEvent, false)) openPanel(userinfo->level);
}

Task<> UserDataManager::LevelUpResult() {
    bLevelUpState = false;
    if (hasUserLevelUpEvent) {
        if (prev_Level < 1) prev_Level = userinfo->level - 1; // the level before is not known
        log::info("[LevelUpResult] {0} -> {1}", prev_Level, userinfo->level);
        while (prev_Level < userinfo->level) {
            const int level = prev_Level + 1;
            if (level == userinfo->level) hasUserLevelUpEvent = false;
            bLevelUpState = true;
            Ref<Object> panel = openPanel(level);
            while (panel) co_await nextFrame();
            const std::vector<std::string> notices = UtilFunctions::IsOepnContentsFlag_levelup(level);
            OpenedNews::keys.insert(OpenedNews::keys.end(), notices.begin(), notices.end());
            if (!notices.empty() && !OpenedNews::arePostponed) co_await MessageBox::Tell(OpenedNews::take());
            prev_Level++;
        }
    }
    co_await nextFrame();
}

} // namespace game
