/*
 * Fills the sale panel from a single call. Nothing is remembered between calls, so every change of
 * the choice needs another call with the rune, the total price and the count.
 */
#include "client/items/runes/HeroRuneSellScript.h"

#include "client/data/UtilTexts.h"
#include "client/items/RuneSlot.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroRuneSellScript::Initialize(const Shared<RuneInformation>& rune, int price, int count) {
    setShown(RuneSlot, rune != nullptr);
    if (rune && RuneSlot) RuneSlot->Initialize(Shared<BaseInformation>(rune));
    setShown(RuneEmptyLabel, !rune);
    setText(RuneEmptyLabel, localized("Text_Rune_SelectRuneToSell"));
    setText(TitleLabel, localized("Text_SellRuneTitle"));
    // The cover depends on the rune and not on `count`: a null rune blocks the button even if the
    // count is above 0.
    setShown(DisableSellBtn, !rune);
    setText(Price, UtilFunctions::GetMoneyUnit(price));
    setText(SellCount, format(localized("Text_Rune_Sell_Count"), count));
}

REGISTER(HeroRuneSellScript, Component) {
    FIELDS(RuneSlot, Price, SellCount, RuneEmptyLabel, TitleLabel, DisableSellBtn);
}

} // namespace game
