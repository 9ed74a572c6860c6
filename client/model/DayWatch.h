#pragma once

#include <utility>

#include "client/model/UserDataManager.h"
#include "engine/core/Application.h"

namespace game {

// Reports that a new day, hour or minute has begun on the server, so that an open screen can load its data again:
// yesterday's quests, for example, no longer count. Screens that wait for other players use a MinuteWatch. A change
// while the screen is hidden, or the game minimised, is reported when the screen is visible again.
//     void QuestScreen::onFrame() { if (day.HasChanged()) start(Reload()); }
template <DateTime (*present)()> // returns the time at which the present day, hour or minute began
class TimeWatch {
public:
    bool HasChanged() { // since the last call of HasChanged
        if (Application::isPaused()) return false;
        const DateTime now = present();
        return std::exchange(last, now) != now;
    }

private:
    DateTime last = present();
};

inline DateTime presentHour() { return UserDataManager::Today().addHours(UserDataManager::Now().hour()); }
inline DateTime presentMinute() { return presentHour().addMinutes(UserDataManager::Now().minute()); }

using DayWatch = TimeWatch<&UserDataManager::Today>;
using HourWatch = TimeWatch<&presentHour>;
using MinuteWatch = TimeWatch<&presentMinute>;

} // namespace game
