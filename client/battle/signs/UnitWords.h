#pragma once

#include <string>

#include "client/Hook.h"

namespace game {

class PlayerController;

// Speech bubbles and remarks over the heads of units. The rules call these functions each time; the screen decides
// whether there is room, and shows most remarks only the first time.
namespace UnitWords {
inline Hook<void(PlayerController& unit, const std::string& text)> say;
// The player's help for this hero has worked.
inline Hook<void(PlayerController& hero, const std::string& text)> praise;
// A hero strikes an enemy whose element is weak against his.
inline Hook<void(PlayerController& hero, PlayerController& foe)> tellElement;
// This enemy is stunned, and does nothing.
inline Hook<void(PlayerController& foe)> tellDizzy;
// This enemy has a sign that the guide has not explained. `key` is that of the text.
inline Hook<void(PlayerController& foe, const std::string& key)> tellSign;
// This enemy takes damage from a blow on another one, to which a skill has linked him.
inline Hook<void(PlayerController& foe)> tellTied;
// A heal for this hero has failed, since one of his statuses prevents heals.
inline Hook<void(PlayerController& hero, const std::string& text)> tellUnhealed;
// A status has turned a blow into a heal for this hero.
inline Hook<void(PlayerController& hero)> tellHealing;
// The ring of lights around this hero is full: his next blow is stronger.
inline Hook<void(PlayerController& hero)> tellCharged;
// A knight has struck. The text says that others hit harder, but that he is there to hold the enemies.
inline Hook<void(PlayerController& knight)> tellHolding;
} // namespace UnitWords

} // namespace game
