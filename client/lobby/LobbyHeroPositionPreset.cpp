#include "client/lobby/LobbyHeroPositionPreset.h"

#include "engine/core/Object.h"
#include "engine/draw/Camera.h"

namespace game {

REGISTER(LobbyHeroPositionPreset, Component) { FIELDS(heroPositions, camera); }

} // namespace game
