#pragma once

#include <utility>

#include "client/model/UserDataManager.h"

namespace game {

// Tells an open screen that the day of the server has changed: yesterday's quests, gifts and limits no longer count.
//     void QuestScreen::onFrame() { if (day.HasChanged()) start(Reload()); }
class DayWatch {
public:
    bool HasChanged() { // since the last call
        const DateTime today = UserDataManager::Today();
        return std::exchange(day, today) != today;
    }

private:
    DateTime day = UserDataManager::Today();
};

} // namespace game
