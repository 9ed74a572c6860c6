#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Leaves its parent at the start and stays where it is.
class ObjectDetach final : public Component {
public:
    void onStarted() override;
};

} // namespace game
