#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The sign of a running man over the place that an enemy will strike next. It is shown while a hero stands in a place
// that will be struck. A touch on the sign sends all heroes out of such places.
class LeaveSign final : public Component {
public:
    Ref<Object> Plate; // its child "Times" shows how many blows will strike the place, one after the other

    void onFrame() override;
};

} // namespace game
