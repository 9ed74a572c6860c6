#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Marks the child of the battle camera at which the camera looks.
class CameraTargetController final : public Component {};

} // namespace game
