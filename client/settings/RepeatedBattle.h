#pragma once

namespace game {

// Whether a battle begins again by itself after its result, until the player or an event ends the series. This device
// stores the choice; at first, battles are repeated.
bool isBattleRepeated();
void setBattleRepeated(bool on);

} // namespace game
