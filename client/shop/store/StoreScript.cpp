/*
 * Runs the store: it loads the list of goods, counts down to the next change, and handles
 * refreshing, unlocking and buying. Each list from the server passes through TakeOver, which
 * stores it, closes a popup whose goods are gone and redraws the slots. OnBuy remembers the
 * pressed slot in currentShopItemInfo, and the popup's Buy then works on that record. The requests
 * are coroutines that overlap with onFrame and with touches, so bInitializing and isBuying keep a
 * second load or purchase from starting in the middle of one.
 */
#include "client/shop/store/StoreScript.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/MemberText.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/heroes/HeroSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Money.h"
#include "client/model/StoreSale.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/NewItemInformation.h"
#include "client/records/PackageItem.h"
#include "client/records/RewardInfo.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/shop/ProductRules.h"
#include "client/shop/store/GoodsScript.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/MakeRoom.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/store/Json.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

static constexpr double shortestReload = 10; // minimum time between two automatic reloads, in seconds

// ---- The list ----

void StoreScript::Initialize() {
    // Without a date, TakeOver accepts the next one that lies in the future, even if the list is
    // refused. If a load is already running, no second one is started, and the answer of the first
    // sets the date.
    refreshDate.reset();
    if (!bInitializing) start(Load());
}

Task<> StoreScript::Load() {
    const During initializing(bInitializing);
    // Noted before the request, so that a refused load also has to wait before onFrame tries
    // again.
    lastReload = UserDataManager::Now();
    BusySign busy;
    // TakeOver shows the grid again through InitGoodsList, whether or not a list has come.
    if (!bBuyAfterFixGrid) setShown(grid, false);
    TakeOver(co_await user().shop().GetShopPackageList());
}

// Tells whether the list still holds the same goods in the same place. The JSON texts are
// compared, so a changed price or status counts as different goods too. A negative index turns
// into a huge size_t and fails the bounds check like any other index beyond the end.
static bool isOffered(const std::vector<Shared<ShopItemInformation>>& list, const ShopItemInformation& seen) {
    const auto index = static_cast<size_t>(seen.package_index);
    return index < list.size() && toJson(*list[index]) == toJson(seen);
}

void StoreScript::TakeOver(const Answer& answer) {
    const auto& [date, list] = answer;
    const DateTime now = UserDataManager::Now();
    // If the request was refused, `list` is null, and the old goods stay.
    if (list || ((!refreshDate || *refreshDate < now) && date > now)) refreshDate = date;
    if (list) goods_list = *list;
    // The popup must not go on offering goods that have left the list. If they are unchanged, it
    // stays open during a reload.
    if (currentBuyPopup && currentShopItemInfo && !isOffered(goods_list, *currentShopItemInfo)) CloseBuyPopup();
    InitGoodsList();
}

void StoreScript::InitGoodsList() {
    setShown(grid, true);
    // The slots are copied from goodsBase just once. Later calls fill the same copies again and
    // leave the scroll position as it is.
    if (goods.empty() && goodsBase) {
        for (int i = 0; i < Constants::STORE_SLOTS_MAX; i++) {
            Object& slot = *UtilFunctions::MakeClone(&goodsBase->object());
            slot.show();
            goods.emplace_back(slot.component<GoodsScript>());
        }
        goodsBase->object().hide();
        with(grid, [](CSUIElementViewGrid& list) {
            list.Reposition();
            with(list.scrollView, [](ScrollView& view) { view.ResetPosition(); });
        });
    }
    bool isNext = true; // only the first locked slot can be unlocked
    for (size_t i = 0; i < goods.size(); i++) {
        if (!goods[i]) continue;
        // A list shorter than the number of slots hides the rest.
        goods[i]->object().show(i < goods_list.size());
        if (i >= goods_list.size()) continue;
        const bool isLocked = goods_list[i]->status == PACKAGE_STATUS_TYPE::LOCKED;
        // The second argument is true for locked slots after the first one. Take the states open,
        // locked, locked: the open slot gives false and leaves isNext true. The first locked slot
        // gets the old value true, hence false, and sets isNext to false. The second locked slot
        // gets false, hence true, and is disabled.
        goods[i]->Initialize(goods_list[i], isLocked && !std::exchange(isNext, isNext && !isLocked));
    }
}

void StoreScript::onFrame() {
    const DateTime now = UserDataManager::Now();
    // Never below zero, so the clock rests at 00:00:00 until the new list is there. For example,
    // 7384.6 seconds are cut to 7384 and shown as 02:03:04.
    const double left = refreshDate ? std::max((*refreshDate - now).totalSeconds(), 0.0) : 0;
    const int seconds = static_cast<int>(left);
    setText(refreshTime, format("{0:D2}:{1:D2}:{2:D2}", seconds / 3600, seconds % 3600 / 60, seconds % 60));
    const bool isOver = !refreshDate || *refreshDate < now; // no date: the list has not come yet
    // The goods are not reloaded during a purchase, so the list does not change under it from
    // here. The minimum time keeps a date that stays in the past from causing a request in every
    // frame.
    if (isOver && !bInitializing && !isBuying && (now - lastReload).totalSeconds() >= shortestReload) start(Load());
}

// ---- New goods for crystals ----

void StoreScript::OnRefresh() {
    if (!bInitializing && !LobbyMenu::bVisitOtherUserMode) start(RefreshProcess());
}

Task<> StoreScript::RefreshProcess() {
    const BoxText question{.text = localized("Text_Store_Refresh", Constants::STORE_REFRESH_PRICE),
                           .confirm = "Text_Refresh",
                           .refuse = "Text_Cancel",
                           .bNoLocalization = true};
    // Remembered before the question, because onFrame may load new goods while the player thinks
    // about it.
    const auto due = refreshDate;
    // bInitializing is tested again after the wait: a load may have begun since OnRefresh checked
    // it.
    if (!co_await MessageBox::Confirm(question) || bInitializing) co_return;
    if (refreshDate != due) co_return; // the goods have been renewed meanwhile, so the player need not pay for it
    if (user().userinfo->cash < Constants::STORE_REFRESH_PRICE) {
        co_await MessageBox::Tell("Text_Store_NotEnoughCASH", "Text_OK");
        co_return;
    }
    // Set only now, so that the open question does not hold up the automatic reload.
    const During initializing(bInitializing);
    BusySign busy;
    const Answer answer = co_await user().shop().RefreshShopItems();
    TakeOver(answer);
    // The sound is played only if a list came back, since a refused refresh leaves the old goods
    // in place.
    if (std::get<1>(answer)) UISoundManager::PlaySound(UI_Refresh);
}

// ---- Buying ----

void StoreScript::OnBuy(GoodsScript* pressed) {
    const auto& slot = pressed->currentInfo;
    if (!slot) return (void)MessageBox::Tell("Text_Item_NotFound"); // the server has sent nothing for this slot
    if (isBuying || LobbyMenu::bVisitOtherUserMode || slot->status == PACKAGE_STATUS_TYPE::SOLDOUT) return;
    // Needed by OpenPopup and later by Buy, which is called by the popup and does not know the
    // slot.
    currentShopItemInfo = slot;
    if (slot->status == PACKAGE_STATUS_TYPE::LOCKED) {
        start(UnlockProcess(slot));
        return;
    }
    const auto& player = user();
    const REWARD_TYPE type = slot->package->type;
    // Space is checked before the popup opens. A full inventory leads to the offer to make room
    // instead of a purchase.
    if (type == REWARD_TYPE::RUNE && player.HasRuneFull()) start(MakeRoom(SLOT_TYPE::RUNE));
    else if (type == REWARD_TYPE::ITEM && player.HasItemFull()) start(MakeRoom(SLOT_TYPE::ITEM));
    else if (type == REWARD_TYPE::HERO && player.HasHeroFull()) start(MakeRoom(SLOT_TYPE::HERO));
    else OpenPopup(*pressed);
}

Task<> StoreScript::MakeRoom(SLOT_TYPE full) {
    if (co_await wantsToMakeRoom(full)) TellLobby("CloseStoreToInventroy", full);
}

// Each popup gets the kind of record that fits its goods. The hero's record is taken from the
// pressed slot, which GoodsScript has already filled.
void StoreScript::OpenPopup(const GoodsScript& pressed) {
    const ShopPackageInformation& package = *currentShopItemInfo->package;
    const auto open = [&](const Ref<Object>& popup, const auto& content) {
        currentBuyPopup = popup;
        if (!popup) return;
        popup->show();
        popup->send("Initialize", content);
        showPrice(popup->below<PriceButton>(), priceOf(package.price_type, package.price));
    };
    if (package.type == REWARD_TYPE::RUNE) open(runePopup, ToRuneInfo(*package.info));
    else if (package.type == REWARD_TYPE::ITEM) open(itemPopup, ToItemInfo(*package.info));
    else if (package.type == REWARD_TYPE::HERO)
        open(heroPopup, HeroPopupInfo{.hero = pressed.heroSlot->GetCharacterInformation()});
    else open(etcPopup, RewardInfo{package.type, "1"});
}

void StoreScript::CloseBuyPopup() {
    // Both references are cleared together, so Buy does nothing until another slot is pressed.
    setShown(std::exchange(currentBuyPopup, nullptr), false);
    currentShopItemInfo = nullptr;
}

Task<bool> StoreScript::CanPay(Shared<ShopPackageInformation> package) {
    if (canPay(user(), priceOf(package->price_type, package->price))) co_return true;
    co_await MessageBox::Tell(format("Text_Store_NotEnough{0}", enumText(package->price_type)), "Text_OK");
    co_return false;
}

// The result comes by way of storeHasSold, which is set only while this request runs. If nobody
// calls it, the purchase counts as failed. There is just one such callback, so two purchases must
// not overlap, which isBuying ensures. The flag is shared with the callback and so does not depend
// on this coroutine's frame.
static Task<bool> buy(int slot) {
    const auto isSold = make<bool>(false);
    storeHasSold = [isSold] { *isSold = true; };
    Guard done([] { storeHasSold = nullptr; });
    co_await user().shop().BuyShopItem(slot);
    co_return *isSold;
}

void StoreScript::Buy() {
    if (currentShopItemInfo && !isBuying) start(BuyProcess(currentShopItemInfo));
}

// The record is passed by value: it must outlive the waits, during which CloseBuyPopup may clear
// currentShopItemInfo and TakeOver may replace the list.
Task<> StoreScript::BuyProcess(Shared<ShopItemInformation> slot) {
    const During buying(isBuying);
    // If the player lacks the money, the popup stays open after the message.
    if (!co_await CanPay(slot->package)) co_return;
    bool isBought = false;
    {
        BusySign busy;
        // The purchase request names only the slot. The list is loaded again to check that the slot still holds what
        // the player saw.
        const Answer answer = co_await user().shop().GetShopPackageList();
        const bool isStillThere = std::get<1>(answer) && isOffered(*std::get<1>(answer), *slot);
        const Price price = priceOf(slot->package->price_type, slot->package->price);
        // The list just loaded is shown at once, and nothing is paid.
        if (!isStillThere) TakeOver(answer);
        else isBought = co_await payAndAsk(user(), price, buy(slot->package_index));
    }
    CloseBuyPopup();
    if (isBought) UISoundManager::PlaySound(UI_ShopBuy);
    else co_await MessageBox::Tell("Text_CrystalShop_BuyFail", "Text_OK");
    // From now on Load leaves the grid visible, so the goods do not vanish while the list is
    // fetched again after a purchase.
    bBuyAfterFixGrid = true;
    Initialize();
}

// Hands the unlocked slot back through opened, because the returned bool only tells whether it
// worked. Without an answer, opened stays null.
static Task<bool> unlock(Shared<Shared<ShopItemInformation>> opened) {
    *opened = co_await user().shop().ShopUnlockSlot();
    co_return *opened != nullptr;
}

Task<> StoreScript::UnlockProcess(Shared<ShopItemInformation> slot) {
    // Held from the question on, so that onFrame does not reload the list while the player
    // decides.
    const During buying(isBuying);
    const BoxText question{.text =
                               memberText<"Text_Store_UnlockSlot_">(slot->package->price_type, slot->package->price),
                           .confirm = "Text_OK",
                           .refuse = "Text_Cancel",
                           .bNoLocalization = true};
    if (!co_await MessageBox::Confirm(question)) co_return;
    if (!co_await CanPay(slot->package)) co_return;
    const auto opened = make<Shared<ShopItemInformation>>();
    {
        BusySign busy;
        const Price price = priceOf(slot->package->price_type, slot->package->price);
        co_await payAndAsk(user(), price, unlock(opened));
    }
    // The new record takes the place of the locked one. If that one is no longer in the list, the
    // list stays as it is.
    if (const auto at = std::ranges::find(goods_list, slot); *opened && at != goods_list.end()) *at = *opened;
    // Draws all slots again, not just the opened one, because the next locked slot now becomes the
    // one that can be unlocked.
    InitGoodsList();
    co_await MessageBox::Tell(*opened ? "Text_Store_BuyComplete" : "Text_CrystalShop_BuyFail", "Text_OK");
}

void StoreScript::ToLobby() {
    // An unknown date is not written, so the one saved earlier remains.
    if (refreshDate) PlayerPrefsScript::SetString("StoreRefreshDate", refreshDate->text());
    TellLobby("CloseStore");
}

REGISTER(StoreScript, Component) {
    FIELDS(goodsBase, grid, refreshTime, heroPopup, itemPopup, runePopup, etcPopup);
    OPERATIONS(Initialize, OnRefresh, OnBuy, Buy, CloseBuyPopup, ToLobby);
}

} // namespace game
