#include "client/check/RuneCheatScript.h"

#include "client/items/runes/HeroRuneScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "engine/core/Object.h"
#include "engine/widgets/Toggle.h"

namespace game {

void RuneCheatScript::Reset() {
    for (auto& toggle : {DefaultRuneType, DefaultRuneGrade}) with(toggle, [](Toggle& standard) { standard.set(true); });
}

void RuneCheatScript::OnTypeButton(Toggle& toggle) {
    if (toggle.isOn()) runeType = enumOr(toggle.object().name(), runeType);
}
void RuneCheatScript::OnGradeButton(Toggle& toggle) {
    if (toggle.isOn()) runeGrade = enumOr(toggle.object().name(), runeGrade);
}

// Asks the server for ten runes of the chosen type. The server decides about their level and grade, so the level and
// the grade that are chosen in the panel are not sent.
void RuneCheatScript::BuildCheat() { start(CheatProcess("rune", {"10000", enumText(runeType), "10", "0"})); }

Task<> RuneCheatScript::Reload() { co_await user().items().GetRunes(); }

void RuneCheatScript::RefreshScreen() {
    auto* screen = object().above<HeroRuneScript>();
    if (!screen) return;
    screen->RefreshRuneTypePage();
    screen->RefreshInventory(false);
}

REGISTER(RuneCheatScript, CheatPanel) {
    FIELDS(DefaultRuneType, DefaultRuneGrade);
    OPERATIONS(OnTypeButton, OnGradeButton, BuildCheat);
}

} // namespace game
