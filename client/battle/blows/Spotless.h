#pragma once

namespace game {

class PlayerController;

// For a while, blows on this foe come back to whoever strikes him.
bool throwsBack(const PlayerController& foe);

} // namespace game
