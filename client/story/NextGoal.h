#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// Names the stage at which the story goes on: "1-5 The Mushroom Inn".
class NextGoal : public Component {
public:
    Ref<Label> label; // set by the template

    void onFrame() override;
};

} // namespace game
