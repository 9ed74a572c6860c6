#pragma once

#include "client/Game.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace game {

// At each full hour, reloads the data that the town shows. On a new day, also opens the attendance book. While another
// screen hides the town, this component waits.
class NewDayScript : public Component {
public:
    void onFrame() override;

private:
    Task<> Begin();

    HourWatch hour;
    DayWatch day;
};

} // namespace game
