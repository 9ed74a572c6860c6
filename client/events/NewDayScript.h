#pragma once

#include "client/Game.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace game {

// Requests at each full hour what the town shows: entries, opening times, quests and badges. On a new day, the
// attendance book opens, too. The component stands in a part of the town that is hidden while another screen is open,
// so it waits until the player is back.
class NewDayScript : public Component {
public:
    void onFrame() override;

private:
    Task<> Begin();

    HourWatch hour;
    DayWatch day;
};

} // namespace game
