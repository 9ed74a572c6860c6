#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides its object after a time and shows other objects instead.
class RelaySwitch final : public Component {
public:
    float durationTime = 0; // seconds
    std::vector<Ref<Object>> targetObjects;

    void onEnabled() override;
    void onFrame() override;

private:
    double startTime = 0;
};

} // namespace game
