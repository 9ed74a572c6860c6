#include "client/settings/RepeatedBattle.h"

#include "client/settings/PlayerPrefsScript.h"

namespace game {

static constexpr const char* key = "AutoBattle"; // 0: battles are repeated

bool isBattleRepeated() { return PlayerPrefsScript::GetInt(key) == 0; }
void setBattleRepeated(bool on) { PlayerPrefsScript::SetInt(key, on ? 0 : 1); }

} // namespace game
