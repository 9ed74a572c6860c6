#include "client/settings/RepeatedBattle.h"

#include "client/settings/PlayerPrefsScript.h"

namespace game {

// These settings store 0 for "on", so that they are on for a new player.
bool isSeriesOptionOn(const char* option) { return PlayerPrefsScript::GetInt(option) == 0; }
void setSeriesOption(const char* option, bool on) { PlayerPrefsScript::SetInt(option, on ? 0 : 1); }

bool isBattleRepeated() { return isSeriesOptionOn("AutoBattle"); }
void setBattleRepeated(bool on) { setSeriesOption("AutoBattle", on); }

} // namespace game
