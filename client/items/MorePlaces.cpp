/*
 * Sells one further block of slots for items, grinders or runes as a single coroutine. It looks up
 * the next offer, asks the player, checks that he can pay, and only then sends the request. Each
 * step that fails ends the sale with false, and refusing the question does so without a message.
 */
#include "client/items/MorePlaces.h"

#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"

namespace game {

struct Places {
    const char* question;
    int bought, owned;
};
// Any type other than GRINDER and RUNE counts as item slots.
static Places placesOf(SLOT_TYPE type, const UserInfo& user) {
    if (type == SLOT_TYPE::GRINDER) return {"Text_Expand_GrinderSlot", user.grinderSlotBuyCount, user.GRINDER_SLOTS()};
    if (type == SLOT_TYPE::RUNE) return {"Text_Expand_RuneSlot", user.runeSlotBuyCount, user.RUNE_SLOTS()};
    return {"Text_Expand_ItemSlot", user.itemSlotBuyCount, user.ITEM_SLOTS()};
}

Task<bool> BuyPlaces(SLOT_TYPE type) {
    auto& player = user();
    const Places places = placesOf(type, *player.userinfo);
    // Offers are numbered by purchase: after 2 purchases, number 3 is looked up. No row means that
    // nothing is left to sell.
    const auto offer = GameDataTable::Instance().GetSlotDatas(type, places.bought + 1);
    if (!offer) {
        co_await MessageBox::Tell("Text_Expand_NotMore");
        co_return false;
    }
    // The text is complete here, hence bNoLocalization below. With 50 slots owned and 10 offered,
    // the last number is 60.
    const std::string question =
        localized(places.question, offer->SellPrice, places.owned, offer->OpenSlots, places.owned + offer->OpenSlots);
    if (!co_await MessageBox::Confirm(BoxText{.text = question, .bNoLocalization = true})) co_return false;
    if (const std::string why = whyNotPay(player, priceOf(offer->sellType, offer->SellPrice)); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return false;
    }
    const FailureNotice failure;
    bool isBought = false;
    {
        // The inner block ends the busy sign before the failure message opens.
        BusySign busy;
        isBought = co_await player.shop().BuySlots(type);
    }
    if (!isBought) {
        log::info("Slot Buy fail!!!");
        co_await failure.Tell("Text_NotBought");
    }
    co_return isBought;
}

} // namespace game
