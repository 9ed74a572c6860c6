#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Takes its object out of its parent at the start. The object stays where it is in the world.
class ObjectDetach final : public Component {
public:
    void onStarted() override;
};

} // namespace game
