#include "client/shop/costumes/CostumeShopBuyPopupScript.h"

#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Shop.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/InventoryMenu.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/shop/CrystalOffer.h"
#include "client/shop/costumes/CostumeShopListScript.h"
#include "client/shop/costumes/CostumeShopListSlotScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Set.h"

namespace game {

void CostumeShopBuyPopupScript::Initialize(CostumeShopListSlotScript* slot) {
    Slot = slot;
    setText(title, slot->goodName ? slot->goodName->text : "");
    with(heroSlot, [&](HeroSlot& card) {
        auto hero = make<CharacterInformation>();
        hero->vnum = slot->data->HeroVnum;
        hero->cnum = slot->data->id;
        const HeroSlot* wearer = costumeShopListScript ? costumeShopListScript->heroSlot.get() : nullptr;
        if (const auto shown = wearer ? wearer->GetCharacterInformation() : nullptr) {
            hero->star_rate = shown->star_rate;
            hero->level = shown->level;
        }
        card.Initialize(hero);
    });
    setText(cashLabel, UtilFunctions::GetMoneyUnit(slot->data->moneyBuy_Cash));
    setText(soulCoinLabel, UtilFunctions::GetMoneyUnit(slot->data->moneyBuy_SoulCoin));
}

void CostumeShopBuyPopupScript::OnClose() {
    if (!isBuying) object().hide();
}
void CostumeShopBuyPopupScript::OnBuyCostume() {
    if (Slot && !isBuying && !LobbyMenu::bVisitOtherUserMode) start(BuyProcess());
}

void CostumeShopBuyPopupScript::LeaveShop() {
    const Ref<CostumeShopListScript> list = costumeShopListScript;
    object().hide();
    if (list) list->ToClose();
    TellLobby("CloseCostumeShop");
}

Task<> CostumeShopBuyPopupScript::BuyProcess() {
    const During buying(isBuying);
    auto& player = user();
    const Row<CShopCostumeData> costume = Slot->data;
    const auto leave = [this] { LeaveShop(); };
    if (player.userinfo->cash < costume->moneyBuy_Cash)
        co_return co_await offerCrystals("Text_Costume_NotEnoughCrystal", leave);
    if (player.userinfo->soulcoin < costume->moneyBuy_SoulCoin)
        co_return co_await offerCrystals("Text_Costume_NotEnoughSoulCoin", leave, "Text_CrystalShop_NotEnoughSoulCoin");
    const auto row = GameDataTable::Instance().GetHeroCostumeData(costume->id);
    const auto wearer = row ? bestWearer(row->prop, row->Name) : nullptr;
    if (!wearer && !co_await MessageBox::Confirm("Text_Costume_NoHaveHero")) co_return;
    bool isBought = false;
    {
        BusySign busy;
        isBought = co_await player.shop().BuyResource(PRODUCT_TYPE::COSTUME, {}, std::to_string(costume->id));
    }
    if (!isBought) {
        co_await MessageBox::Tell("Text_CrystalShop_BuyFail", "Text_OK");
        co_return;
    }
    afterPurchase(player);
    if (costumeShopListScript) costumeShopListScript->GoodsRefresh(costume->id);
    if (wearer && co_await MessageBox::Confirm("Text_Costume_BuySucess")) {
        LeaveShop();
        InventoryMenu::hero = wearer->id;
        if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) lobby->OnOpenHeroInventory();
    }
    object().hide();
}

REGISTER(CostumeShopBuyPopupScript, Component) {
    FIELDS(title, heroSlot, cashLabel, soulCoinLabel, costumeShopListScript);
    OPERATIONS(OnBuyCostume, OnClose);
}

} // namespace game
