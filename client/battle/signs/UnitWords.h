#pragma once

#include <string>

#include "client/Hook.h"

namespace game {

class PlayerController;

// Speech bubbles over the heads of units. The screen shows most explanations only once, even if they are sent again.
namespace UnitWords {
inline Hook<void(PlayerController& unit, const std::string& text)> say;
// Lets the hero cheer, since the player's help for him has worked.
inline Hook<void(PlayerController& hero, const std::string& text)> praise;
// Explains that the hero's element is strong against that of the enemy.
inline Hook<void(PlayerController& hero, PlayerController& foe)> tellElement;
// Explains that this enemy is stunned and does nothing.
inline Hook<void(PlayerController& foe)> tellDizzy;
// Explains the icon over this enemy, if the tutorial has not explained it. `key`: key of the text.
inline Hook<void(PlayerController& foe, const std::string& key)> tellSign;
// Explains that this enemy takes damage from a blow on another one, since a skill has linked the two.
inline Hook<void(PlayerController& foe)> tellTied;
// Lets the hero say why a heal for him has failed: one of his statuses prevents heals.
inline Hook<void(PlayerController& hero, const std::string& text)> tellUnhealed;
// Lets the hero say that one of his statuses turns blows into heals.
inline Hook<void(PlayerController& hero)> tellHealing;
// Lets the hero say that his next blow is stronger, since the ring of lights around him is full.
inline Hook<void(PlayerController& hero)> tellCharged;
// Lets the knight say that others hit harder, but that he is there to hold the enemies.
inline Hook<void(PlayerController& knight)> tellHolding;
} // namespace UnitWords

} // namespace game
