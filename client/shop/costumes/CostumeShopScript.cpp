#include "client/shop/costumes/CostumeShopScript.h"

#include <algorithm>
#include <set>

#include "client/assets/AssetBundleManager.h"
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Belongings.h"
#include "client/shop/costumes/CostumeShopHeroListScript.h"
#include "client/shop/costumes/CostumeShopListScript.h"
#include "client/shop/costumes/CostumeShopListSlotScript.h"
#include "client/shop/offers/PackageOffers.h"
#include "client/ui/Backdrop.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/SlotCopies.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void CostumeShopScript::Initialize() {
    setShown(ListsContainer, true);
    setShown(costumeShopList, false);
    if (auto* stage = object().component<Backdrop>()) stage->Centre("Tailor");
    // Choosing a tab calls OnCostumeList or OnHeroList.
    if (const auto& tab = ToggleIndx == 2 ? HeroListToggle : CostumeListToggle) tab->choose();
    start(ShowOffer());
}

Task<> CostumeShopScript::ShowOffer() {
    const Ref<Object> offer = openOffer(PackageOffer::Costume);
    if (!offer) co_return;
    co_await until([offer] { return !offer || !offer->isActive(); });
    if (offer) offer->destroy();
    co_await AssetBundleManager::Instance().UnloadUnusedAssets(true);
}

void CostumeShopScript::OnCostumeList(Toggle* toggle) {
    if (!toggle->isOn()) return;
    ToggleIndx = 1;
    setShown(HeroContainer, false);
    // If the heroes for one kind of costume were listed before, lists them again.
    if (HeroListPopupScript && HeroListPopupScript->object().isShown()) {
        HeroListPopupScript->Initialize_CostumeSelect(chosenKind);
        return;
    }
    setShown(CostumeContainer, true);
    ShowKinds();
}
void CostumeShopScript::OnHeroList(Toggle* toggle) {
    if (!toggle->isOn()) return;
    ToggleIndx = 2;
    setShown(HeroContainer, true);
    setShown(CostumeContainer, false);
    setShown(HeroListPopupScript, false);
    with(HeroListScript, [](CostumeShopHeroListScript& list) { list.Initialize(); });
}

static bool ownsAllOf(int kind) {
    const auto& tables = GameDataTable::Instance();
    const auto first = tables.GetShopCostumeIconName_Sort(kind);
    return first && std::ranges::all_of(tables.GetShopCostumeDatas_Type(first->iconName),
                                        [](auto& costume) { return ownsCostume(user(), costume->id); });
}

void CostumeShopScript::ShowKinds() {
    with(elementViewGridScript_Costume, [](CSUIElementViewGrid& list) { list.Initialize(); });
    clearSlots(CostumeslotList);
    std::set<int> kinds;
    for (auto& costume : GameDataTable::Instance().GetShopCostumeDatas()) kinds.insert(costume->SortType);
    fillSlots(CostumeslotList, CoustumeBase, kinds,
              [](CostumeShopListSlotScript& slot, int kind) { slot.Initialize_Sort(kind, ownsAllOf(kind)); });
    with(elementViewGridScript_Costume, [](CSUIElementViewGrid& list) {
        list.Reposition();
        with(list.scrollView, [](ScrollView& view) { view.ResetPosition(); });
    });
}

void CostumeShopScript::OnCostumeSlot(CostumeShopListSlotScript* kind) {
    if (!kind->data || !HeroListPopupScript) return;
    chosenKind = kind->data->iconName;
    setShown(CostumeContainer, false);
    HeroListPopupScript->object().show();
    HeroListPopupScript->Initialize_CostumeSelect(chosenKind);
}

void CostumeShopScript::CloseHeroesOfKind() {
    with(HeroListPopupScript, [](CostumeShopHeroListScript& heroes) { heroes.OnClose(); });
    setShown(CostumeContainer, true);
    ShowKinds();
}

void CostumeShopScript::CloseCostumeShopList() {
    with(costumeShopList, [](CostumeShopListScript& list) { list.ToClose(); });
    Initialize();
}
void CostumeShopScript::ToLobby() {
    if (TellLobby("CloseCostumeShop")) UtilFunctions::GetWorldMapScript()->OpenShopSubMenu();
}

REGISTER(CostumeShopScript, Component) {
    FIELDS(CostumeListToggle, HeroListToggle, ListsContainer, CostumeContainer, HeroContainer, HeroListScript,
           HeroListPopupScript, costumeShopList, CoustumeBase, elementViewGridScript_Costume);
    OPERATIONS(Initialize, OnCostumeList, OnHeroList, OnCostumeSlot, CloseHeroesOfKind, CloseCostumeShopList, ToLobby);
}

} // namespace game
