#pragma once

#include <string>

#include "client/Hook.h"

namespace game {

class PlayerController;

// What a unit says aloud in the fight, over its head. The screen answers.
namespace UnitWords {
inline Hook<void(PlayerController& unit, const std::string& text)> say;
// What the player has done for this hero has worked.
inline Hook<void(PlayerController& hero, const std::string& text)> praise;
// A hero strikes a foe whom his element beats.
inline Hook<void(PlayerController& hero, PlayerController& foe)> tellElement;
// He is stunned, and does nothing.
inline Hook<void(PlayerController& foe)> tellDizzy;
// He has a sign that nobody has explained.
inline Hook<void(PlayerController& foe, const std::string& key)> tellSign;
// He feels a blow on somebody to whom he is tied.
inline Hook<void(PlayerController& foe)> tellTied;
// Somebody has tried to heal this hero in vain.
inline Hook<void(PlayerController& hero, const std::string& text)> tellUnhealed;
// A blow has healed this hero.
inline Hook<void(PlayerController& hero)> tellHealing;
// The ring of lights around this hero is full.
inline Hook<void(PlayerController& hero)> tellCharged;
// A knight has struck: others hit harder, since he is there to hold the foes.
inline Hook<void(PlayerController& knight)> tellHolding;
} // namespace UnitWords

} // namespace game
