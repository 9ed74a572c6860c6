#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The running man above the place where the next blow will fall. He is shown while a hero stands in such a place.
class LeaveSign final : public Component {
public:
    Ref<Object> Plate; // with the child "Times": how often it strikes, one after the other

    void onFrame() override;
};

} // namespace game
