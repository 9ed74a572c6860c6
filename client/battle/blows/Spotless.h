#pragma once

namespace game {

class PlayerController;
class Skill;

// For a while, blows on this foe come back to whoever strikes him.
bool throwsBack(const PlayerController& foe);
// Nobody else would be left to strike, or nothing good can reach him now.
bool wouldShineInVain(const PlayerController& foe, const Skill& skill);

} // namespace game
