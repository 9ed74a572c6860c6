#pragma once

#include <utility>

#include "client/model/UserDataManager.h"
#include "engine/core/Application.h"

namespace game {

// Tells a screen that stays open that the server's next day or hour has begun: quests, gifts, limits and openings of the one
// before no longer count. Screens that wait for answers of other players watch the minutes. A screen that is hidden, or in a
// minimised window, is told when it can be seen again.
//     void QuestScreen::onFrame() { if (day.HasChanged()) start(Reload()); }
template <DateTime (*present)()> // when the present day or hour has begun
class TimeWatch {
public:
    bool HasChanged() { // since the last call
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
