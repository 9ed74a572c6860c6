#include "client/items/equipment/GrinderScript.h"

#include "client/items/GrinderSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/equipment/GrinderResetScript.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Object.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

Shared<NewItemInformation> GrinderScript::Item() const { return ownItem(SelectedItemUID); }

void GrinderScript::Initialize(ItemSlot* slot) {
    SelectedItemUID = slot->UID;
    setShown(ResetScript, false);
    SelectGrinderSlotSelled();
    Refresh();
}

bool GrinderScript::IsMaxGrinding() const {
    const auto item = Item();
    return item && item->IsMaxGrinding();
}

void GrinderScript::Refresh() {
    const auto item = Item();
    if (!item) return;
    with(SelectItemSlot, [&](ItemSlot& card) {
        card.Initialize(Shared<BaseInformation>(item));
        card.SetGrindingViewOption(SelectedGrinderUID ? item->GrinderCount + 1 : -1);
    });
    setShown(GrinderWidget, !item->IsMaxGrinding());
    setShown(hint, SelectedGrinderUID == 0);
    setShown(MaxGrinderWidget, item->IsMaxGrinding());
    const bool canGrind = SelectedGrinderUID != 0 && !item->IsMaxGrinding(), canReset = item->GrinderCount > 0;
    setShown(GrinderBtn, canGrind);
    setShown(DisableGrinderBtn, !canGrind);
    setShown(ResetBtn, canReset);
    setShown(DisableResetBtn, !canReset);
}

void GrinderScript::SetGrinder(GrinderSlot* slot) {
    if (isGrinding || !slot->CurrentInfo()) return;
    SelectedGrinderUID = slot->UID;
    setShown(MaterialGrinderSlot, true);
    for (auto& card : {SelectGrinderSlot, MaterialGrinderSlot})
        if (card) card->Initialize(slot);
    const int cost = slot->CurrentInfo()->GrinderGold();
    showPrice(GrinderPrice, {{REWARD_TYPE::GOLD, cost}});
    Refresh();
}

void GrinderScript::SelectGrinderSlotSelled() {
    SelectedGrinderUID = 0;
    setShown(MaterialGrinderSlot, false);
    for (auto& card : {SelectGrinderSlot, MaterialGrinderSlot})
        if (card) card->Initialize(static_cast<GrinderSlot*>(nullptr));
    showPrice(GrinderPrice, {{REWARD_TYPE::GOLD, 0}});
    Refresh();
}

void GrinderScript::OnClose() {
    object().hide();
    if (heroEquipmentScript) {
        if (heroEquipmentScript->itemInventory)
            heroEquipmentScript->itemInventory->SelectGrinder(SelectedGrinderUID, false);
        heroEquipmentScript->CurrentMode = HeroEquipmentScript::MenuMode::GRINDER;
        setShown(heroEquipmentScript->setMenuContainer, true);
        setShown(heroEquipmentScript->grindingLabel, false);
    }
    SelectGrinderSlotSelled();
    SelectedItemUID = 0;
}

void GrinderScript::OnGrinder() {
    if (!isGrinding) start(GrinderProcess());
}

Task<> GrinderScript::GrinderProcess() {
    const During grinding(isGrinding);
    auto& player = user();
    const auto item = Item();
    const auto grinder = player.GrinderInfos->valueOr(SelectedGrinderUID, nullptr);
    std::string why;
    if (!grinder) why = "Text_Grinder_NotSelected";
    else if (!item || item->IsMaxGrinding()) why = "Text_Grinder_IsMax";
    else if (player.userinfo->gold < grinder->GrinderGold()) why = "Text_Grinder_NotEnoughGold";
    if (!why.empty()) {
        co_await MessageBox::Tell(why, "Text_OK");
        co_return;
    }
    if (!co_await MessageBox::Confirm("Text_Grinding_warning")) co_return;
    {
        BusySign busy;
        co_await player.items().GrindingItem(item->id, grinder->id);
    }
    if (player.GrinderInfos->contains(grinder->id)) co_return Refresh(); // request refused: the grinder stays chosen
    SelectGrinderSlotSelled();
    if (!heroEquipmentScript) co_return;
    heroEquipmentScript->selectedGrinderUID = 0;
    heroEquipmentScript->RefreshGrinder(item->set_type, false);
    heroEquipmentScript->RefreshEquipSlots();
}

void GrinderScript::OnReset() {
    const auto item = Item();
    if (!item || !ResetScript) return;
    if (item->is_lock) {
        MessageBox::Tell("Text_Grinder_Reset_ItemIsLock", "Text_OK");
        return;
    }
    ResetScript->object().show();
    ResetScript->Initialize(SelectItemSlot.get());
}

REGISTER(GrinderScript, Component) {
    FIELDS(SelectItemSlot, SelectGrinderSlot, MaterialGrinderSlot, GrinderPrice, heroEquipmentScript, GrinderWidget,
           hint, MaxGrinderWidget, ResetScript, GrinderBtn, DisableGrinderBtn, ResetBtn, DisableResetBtn);
    OPERATIONS(OnGrinder, OnReset, OnClose);
}

} // namespace game
