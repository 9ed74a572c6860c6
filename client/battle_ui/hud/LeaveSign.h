#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Above the place that the next blow will strike, as long as heroes have to leave one: somebody who runs.
class LeaveSign final : public Component {
public:
    Ref<Object> Plate; // with the child "Times": how often it strikes, one after the other

    void onFrame() override;
};

} // namespace game
