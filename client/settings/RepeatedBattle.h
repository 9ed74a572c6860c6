#pragma once

namespace game {

// A repeated battle begins again by itself after its result, until the player or an event ends the series. The choice
// is stored on this device; where nothing is stored, battles are repeated.
bool isBattleRepeated();
void setBattleRepeated(bool on);

} // namespace game
