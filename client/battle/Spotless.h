#pragma once

namespace game {

class PlayerController;
class Skill;
struct HitInfo;

// For a while, blows on this foe come back to whoever strikes him. Heroes leave him alone by themselves.
bool throwsBack(const PlayerController& foe);
// Not what a hero had begun before the foe shone, nor a sweep at somebody beside him: only what the player has chosen.
bool comesBack(const HitInfo& hit, const PlayerController& foe);
// Nobody else would be left to strike, or nothing good can reach him now.
bool wouldShineInVain(const PlayerController& foe, const Skill& skill);

} // namespace game
