#include "client/battle/UnitWords.h"
#include "client/battle_ui/UIBattleHUD.h"
#include "client/data/MemberText.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"

namespace game {

static const bool shown = UnitWords::say.always([](PlayerController& unit, const std::string& text) {
    constexpr float seconds = 2;
    if (UIBattleHUD* hud = UIBattleHUD::Current()) hud->Say(unit, hud->dangerObject, text, seconds);
});

static const bool praises = UnitWords::praise.always([](PlayerController& hero, const std::string& text) {
    constexpr float seconds = 1.4f;
    if (UIBattleHUD* hud = UIBattleHUD::Current()) hud->Say(hero, hud->fallObject, text, seconds);
});

// Once for each element, when nobody says anything else and no danger is near.
static const bool tellsElements = UnitWords::tellElement.always([](PlayerController& hero, PlayerController& foe) {
    constexpr float seconds = 2.5f;
    const PROPERTY_TYPE element = hero.characterInfo->Type;
    UIBattleHUD* hud = UIBattleHUD::Current();
    if (!hud || !hud->words.empty() || hud->urgency.first || !foe.InGround() || Battle::ArenaMode()) return;
    const std::string known = StoredKeys::Saw("Danger_Element_" + std::string(enumText(element)));
    if (PlayerPrefsScript::GetInt(known) != 0) return;
    if (hud->SayBeside(foe, hud->dangerObject, memberText<"Text_Battle_Beats_">(element), seconds))
        PlayerPrefsScript::SetInt(known, 1);
});

} // namespace game
