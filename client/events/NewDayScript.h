#pragma once

#include "client/Game.h"
#include "client/model/DayWatch.h"
#include "engine/core/Task.h"

namespace game {

// Begins the new day for a player who stands in the town: new quests, badges, and the attendance book. It lies on a part
// of the town that is hidden while something else is open.
class NewDayScript : public Component {
public:
    void onFrame() override;

private:
    Task<> Begin();

    DayWatch day;
};

} // namespace game
