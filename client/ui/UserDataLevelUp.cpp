// Members of UserDataManager that tell the player when his account has reached a new level.
#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Levels.h"
#include "client/model/OpenedNews.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NewLevels.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"

namespace game {

// Adds up the rewards of the levels after `before`: from 3 to 5, those for 4 and 5. The sum is 0
// if no level was gained.
static int crystalsFor(int before, int level) {
    int crystals = 0;
    for (int reached = before + 1; reached <= level; reached++) crystals += Constants::GetLevelupReward(reached);
    return crystals;
}

// Covers the same levels as crystalsFor: `before` itself is excluded and `level` included.
bool hasLevelGift(int before, int level) {
    const auto levels = GameDataTable::Instance().GetUserExpDataArr();
    return std::ranges::any_of(levels,
                               [&](auto& row) { return row->Level > before && row->Level <= level && row->HasGift(); });
}

// Opens one panel for all levels from `before` + 1 to `level`.
static Object* openPanel(int before, int level) {
    const auto& tables = GameDataTable::Instance();
    // For a player at level 1, `before` can be 0, so the lookup starts at level 1.
    return UtilFunctions::CreateLevelUpPanel(level, tables.GetUserExpData(std::max(before, 1))->MaxKeyValue,
                                             tables.GetUserExpData(level)->MaxKeyValue,
                                             UtilFunctions::RewardType::Reward_Cash, crystalsFor(before, level),
                                             before);
}

// Returns the last level that the player has been told of. If that is unknown, the level below the player's own.
static int levelBefore(const UserDataManager& player) {
    const int level = player.userinfo->level;
    // At level 7, a prev_Level of 4 is kept, while 0 or 7 gives 6.
    return player.prev_Level < 1 || player.prev_Level >= level ? level - 1 : player.prev_Level;
}

void UserDataManager::ShowUserLevelUpResult() {
    // The exchange clears the event as it reads it, so one event opens one panel.
    if (std::exchange(hasUserLevelUpEvent, false)) openPanel(levelBefore(*this), userinfo->level);
}

// Uses up the same event as ShowUserLevelUpResult and LevelUpResult, but returns the levels and
// crystals instead of opening a panel. Whichever runs first takes the event.
std::optional<NewLevels> takeNewLevels(UserDataManager& player) {
    if (!std::exchange(player.hasUserLevelUpEvent, false)) return {};
    const int before = levelBefore(player), level = player.userinfo->level;
    player.prev_Level = level;
    return NewLevels{before, level, crystalsFor(before, level)};
}

Task<> UserDataManager::LevelUpResult() {
    // Turns true once a panel opens and stays so on return, which tells whether there was a level
    // to show.
    bLevelUpState = false;
    if (hasUserLevelUpEvent) prev_Level = levelBefore(*this);
    // Loops because the player may gain another level while a panel is open; that one then gets
    // its own panel.
    while (hasUserLevelUpEvent && prev_Level < userinfo->level) {
        const int before = prev_Level, level = userinfo->level;
        log::info("[LevelUpResult] {0} -> {1}", before, level);
        // Both are updated before the wait, so an event raised while the panel is open is not
        // overwritten.
        prev_Level = level;
        hasUserLevelUpEvent = false;
        bLevelUpState = true;
        // The reference turns null when the panel is destroyed, which ends the wait below.
        Ref<Object> panel = openPanel(before, level);
        while (panel) co_await nextFrame();
        // Postponed news is not taken here, so it remains for later.
        if (OpenedNews::arePostponed) continue;
        if (const std::string news = OpenedNews::take(); !news.empty()) co_await MessageBox::Tell(news);
    }
    // Waits for a frame even if there was nothing to show, so the task never finishes within the
    // call that starts it.
    co_await nextFrame();
}

} // namespace game
