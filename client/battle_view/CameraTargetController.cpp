#include "client/battle_view/CameraTargetController.h"

namespace game {

REGISTER(CameraTargetController, Component) {}

} // namespace game
