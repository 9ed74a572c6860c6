/*
 * Shows the result of a summon as a single card or as a sheet. The type of the summon decides
 * which, not the number of heroes. Just the single card is remembered in shown, so a sheet is
 * neither replaced nor removed by a later call.
 */
#include "client/ui/SummonedCards.h"

#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"

namespace game {

bool isSeveral(SUMMON_TYPE type) {
    using enum SUMMON_TYPE;
    return type == NORMAL_SCROLL_10 || type == CRYSTAL_SCROLL_10 || type == CRYSTAL_SCROLL_10_1;
}

void SummonedCards::Show(const SummonedHeroes& summoned) {
    if (summoned.heroes.empty()) return;
    if (isSeveral(summoned.type)) {
        if (!several) return;
        Object& sheet = clone(*several);
        UtilFunctions::CallPanel(&sheet, "Initialize", Argument::of(summoned));
        sheet.show();
        return;
    }
    // The old card goes before the checks below, so it disappears even if no new one can be made.
    if (Object* last = std::exchange(shown, nullptr).get()) {
        last->hide();
        last->destroy();
    }
    Object* root = UtilFunctions::GetUIRoot();
    if (!single || !root) return;
    shown = clone(*single, *root);
    shown->show();
    // If the hero is rare, Initialize destroys this card and shows a larger presentation instead.
    UtilFunctions::CallPanel(shown.get(), "Initialize", Argument::of(summoned));
    using enum UISoundManager::UISOUNDKEY;
    // The first hero exists because empty results returned at the top.
    UISoundManager::PlaySound(summoned.heroes[0]->star_rate < 4 ? UI_NomalSummon : UI_RareSummon);
}

} // namespace game
