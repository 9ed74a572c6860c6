/*
 * Keeps the list of heroes chosen for a sale and shows their number and total price. The totals
 * aren't computed here: DataInput receives them together with the hero who was added or removed.
 * Each change of the list is passed on to Inventory_doc. Presses on the buttons and cards go to
 * the WorldInventoryScript that Hub finds.
 */
#include "client/heroes/HeroSelectSellScript.h"

#include <algorithm>

#include "client/data/Heroes.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroSelectSellScript::Initialize() {
    setShown(DisableSellBtn, true);
    setText(price, "0");
    SetSellCount(0);
    Clear();
}

// Empties the list and the name only. The price, the count and the cover of the sale button keep
// their state until Initialize or DataInput sets them.
void HeroSelectSellScript::Clear() {
    SelectHeros.clear();
    setText(CurrentHeroLabel, "");
    if (Inventory_doc) Inventory_doc->Initialize(SelectHeros);
}

void HeroSelectSellScript::SetSellCount(int count) {
    setText(SellCount, format(localized("Text_SelectSell_HeroCount"), count));
}

void HeroSelectSellScript::DataInput(const Shared<CharacterInformation>& info, int HerosPrice, int GoodCnt) {
    setShown(DisableSellBtn, HerosPrice == 0 && GoodCnt == 0);
    // Compares the pointers, not the ids, so a hero is removed only if the caller passes the same
    // record with which he was added.
    const auto known = std::ranges::find(SelectHeros, info);
    // The label names the hero just added and is emptied on a removal. It is set before push_back,
    // which can invalidate `known`.
    setText(CurrentHeroLabel, known == SelectHeros.end() ? localized(info->proto()->NAME()) : "");
    if (known == SelectHeros.end()) SelectHeros.push_back(info);
    else SelectHeros.erase(known);
    if (Inventory_doc) Inventory_doc->Initialize(SelectHeros);
    setText(price, UtilFunctions::GetMoneyUnit(HerosPrice));
    SetSellCount(GoodCnt);
}

// Searches the ancestors only while no hub is set, and keeps the one it finds. Returns null after
// logging the caller's name if there is none, so callers have to test the result.
WorldInventoryScript* HeroSelectSellScript::Hub(const char* caller) {
    if (!heroInventoryScript) heroInventoryScript = object().above<WorldInventoryScript>();
    if (!heroInventoryScript) log::error("{0} : Not Find heroInventoryScript", caller);
    return heroInventoryScript.get();
}

void HeroSelectSellScript::PressSaleBtn() {
    if (WorldInventoryScript* hub = Hub("PressSaleBtn")) hub->OnSell();
}
void HeroSelectSellScript::PressExitBtn() {
    WorldInventoryScript* hub = Hub("PressSaleBtn");
    if (!hub) return;
    hub->OffSelectSell(false);
    // The choice is dropped only after the hub has left the sale mode; without a hub it stays as
    // it is.
    Clear();
}
void HeroSelectSellScript::OnHero(HeroSlot* slot) {
    // Presses on an empty card are ignored.
    if (WorldInventoryScript* hub = Hub("OnHero"); hub && slot->GetCharacterInformation()) hub->OnHero(slot);
}

REGISTER(HeroSelectSellScript, Component) {
    FIELDS(price, SellCount, CurrentHeroLabel, DisableSellBtn, Inventory_doc, heroInventoryScript);
    OPERATIONS(PressSaleBtn, PressExitBtn, OnHero);
}

} // namespace game
