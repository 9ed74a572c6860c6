#include "client/battle/UnitWords.h"
#include "client/battle_ui/UIBattleHUD.h"

namespace game {

static const bool shown = UnitWords::say.always([](PlayerController& unit, const std::string& text) {
    constexpr float seconds = 2;
    if (UIBattleHUD* hud = UIBattleHUD::Current()) hud->Say(unit, hud->dangerObject, text, seconds);
});

} // namespace game
