#pragma once

namespace game {

class PlayerController;

// Whether the monster reflects damage now: whoever strikes it is hurt himself.
bool reflectsDamage(const PlayerController& foe);

} // namespace game
