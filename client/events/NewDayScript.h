#pragma once

#include "client/Game.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace game {

// Begins the new hour for a player who stands in the town: entries, openings, quests and badges as the server has them now. A
// new day brings the attendance book, too. It lies on a part of the town that is hidden while something else is open.
class NewDayScript : public Component {
public:
    void onFrame() override;

private:
    Task<> Begin();

    HourWatch hour;
    DayWatch day;
};

} // namespace game
