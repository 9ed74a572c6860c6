#include "client/items/equipment/GrinderResetScript.h"

#include "client/data/Constants.h"
#include "client/data/UtilTexts.h"
#include "client/items/ItemSlot.h"
#include "client/items/equipment/GrinderScript.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

void GrinderResetScript::Initialize(ItemSlot* slot) {
    const int coins = user().userinfo->soulcoin;
    with(TargetSlot, [&](ItemSlot& card) {
        card.Initialize(Shared<BaseInformation>(slot->CurrentInfo()));
        card.SetGrindingViewOption(0);
    });
    showPrice(price, {{REWARD_TYPE::SOUL_COIN, Constants::GRINDER_RESET_PRICE}});
    setText(mySoulCoin, UtilFunctions::GetMoneyUnit(coins));
}

void GrinderResetScript::OnCancel() { object().hide(); }
void GrinderResetScript::OnReset() {
    if (!isResetting) start(ResetProcess());
}

Task<> GrinderResetScript::ResetProcess() {
    const During resetting(isResetting);
    auto& player = user();
    const int64_t id = TargetSlot ? TargetSlot->UID : 0;
    if (player.userinfo->soulcoin < Constants::GRINDER_RESET_PRICE) {
        co_await MessageBox::Tell("Text_Grinder_Reset_NotEnoughCash", "Text_OK");
        co_return;
    }
    if (!co_await MessageBox::Confirm("Text_Grinder_Reset_warning2")) co_return;
    {
        BusySign busy;
        co_await player.items().ItemGrinderReset(id);
    }
    const auto item = ownItem(id);
    if (!item) co_return log::warning("ItemInfo Not Find");
    if (item->GrinderCount > 0) co_return; // the request was refused
    if (GrinderScript* panel = object().above<GrinderScript>()) {
        panel->Refresh();
        if (panel->heroEquipmentScript) panel->heroEquipmentScript->RefreshEquipSlots();
    }
    OnCancel();
}

REGISTER(GrinderResetScript, Component) {
    FIELDS(TargetSlot, price, mySoulCoin);
    OPERATIONS(OnReset, OnCancel);
}

} // namespace game
