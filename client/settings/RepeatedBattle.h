#pragma once

namespace game {

// Whether the game repeats a battle until the player or an event ends the series. This is on by default.
bool isBattleRepeated();
void setBattleRepeated(bool on);

// The player's options for a series of repeated battles. `option` is the key of a stored setting, for example
// "BattleFail", which ends the series after a defeat.
bool isSeriesOptionOn(const char* option);
void setSeriesOption(const char* option, bool on);

} // namespace game
