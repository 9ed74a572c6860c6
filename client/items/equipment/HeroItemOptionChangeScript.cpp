#include "client/items/equipment/HeroItemOptionChangeScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/items/ItemSlot.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/UserInfo.h"
#include "client/shop/CrystalOffer.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static int optionsOf(NewItemInformation& item) {
    const auto options = item.options();
    return static_cast<int>(
        std::ranges::count_if(options, [](auto& option) { return option.stat != ITEM_STAT::NONE; }));
}

void HeroItemOptionChangeScript::Initialize(int64_t id) {
    targetItemId = id;
    setShown(ResultPopUp, false);
    const auto item = ownItem(id);
    if (!item) return OnClose();
    with(Item, [&](ItemSlot& card) { card.Initialize(Shared<BaseInformation>(item)); });
    for (size_t i = 0; i < Locks.size(); i++)
        with(Locks[i], [&](Toggle& lock) {
            lock.setQuietly(false);
            lock.object().show(i < static_cast<size_t>(optionsOf(*item))); // hides the locks of missing options
        });
    exchangePay = GameDataTable::Instance().GetItemExchangePay(item->star_rate);
    lockPay = GameDataTable::Instance().GetItemExchangeLockPay(item->star_rate);
    ShowPrice();
}

int HeroItemOptionChangeScript::LockCount() const {
    return static_cast<int>(std::ranges::count_if(Locks, [](auto& lock) { return lock && lock->isOn(); }));
}
int HeroItemOptionChangeScript::Price() const { return exchangePay + LockCount() * lockPay; }
void HeroItemOptionChangeScript::ShowPrice() { showPrice(Cost, {{REWARD_TYPE::CASH, Price()}}); }

// The player can't lock all options: then nothing could change, and he would pay for nothing.
void HeroItemOptionChangeScript::OnLockOption(Toggle* slot) {
    const auto item = ownItem(targetItemId);
    if (slot->isOn() && item && LockCount() >= optionsOf(*item)) {
        slot->setQuietly(false);
        MessageBox::Tell("Text_CanLockOptionMaximumThree");
    }
    ShowPrice();
}

void HeroItemOptionChangeScript::OnChangeOption() {
    if (!isChanging) start(ChangeOptionProcess());
}

Task<> HeroItemOptionChangeScript::ChangeOptionProcess() {
    const During changing(isChanging);
    auto& player = user();
    const int price = Price();
    if (player.userinfo->cash < price) co_return co_await offerCrystals("Text_NotEnoughCash_TryToGoToShop");
    if (!co_await MessageBox::Confirm(
            BoxText{.text = format(localized("Text_ConfirmChangeOptionFormat"), price), .bNoLocalization = true}))
        co_return;
    const auto old = ownItem(targetItemId);
    const auto isKept = [this](size_t i) { return i < Locks.size() && Locks[i] && Locks[i]->isOn(); };
    {
        BusySign busy;
        co_await player.items().ChangeItemOption(targetItemId, isKept(0), isKept(1), isKept(2), isKept(3));
    }
    const auto item = ownItem(targetItemId);
    if (!item || item == old) co_return; // the request was refused
    if (EquipmentScript) EquipmentScript->RefreshAfterOptionChange(item->equip_char_id != 0);
    ShowResult(item);
}

void HeroItemOptionChangeScript::ShowResult(const Shared<NewItemInformation>& item) {
    setShown(ResultPopUp, true);
    with(ResultItem, [&](ItemSlot& card) { card.Initialize(Shared<BaseInformation>(item)); });
    const auto options = item->options();
    bool isMarked = false, isGround = false;
    for (size_t i = 0; i < options.size(); i++) {
        const bool isKept = i < Locks.size() && Locks[i] && Locks[i]->isOn();
        const auto show = [&](const std::vector<Ref<Label>>& labels, const char* key, int count) {
            if (i >= labels.size()) return false;
            const bool isShown = !isKept && count > 0;
            setShown(labels[i], isShown);
            setText(labels[i], format(localized(key), count));
            return isShown;
        };
        if (i < ResultLockIcons.size()) setShown(ResultLockIcons[i], isKept);
        isMarked |= show(ResultEnhanceCounts, "Text_OptionChangeResult_EnhanceCount", options[i].level - 1) || isKept;
        isGround |= show(ResultGrinderCounts, "Text_OptionChangeResult_GrinderCount", options[i].level_01);
    }
    setShown(ResultMarks, isMarked);
    setShown(ResultGrinders, isGround);
}

void HeroItemOptionChangeScript::OnClose() { object().hide(); }
void HeroItemOptionChangeScript::OnCloseResult() { OnClose(); }

REGISTER(HeroItemOptionChangeScript, Component) {
    FIELDS(Item, Locks, Cost, ResultPopUp, ResultItem, ResultMarks, ResultGrinders, ResultLockIcons,
           ResultEnhanceCounts, ResultGrinderCounts, EquipmentScript);
    OPERATIONS(OnLockOption, OnChangeOption, OnClose, OnCloseResult);
}

} // namespace game
