#include <algorithm>
#include <array>

#include "client/data/GameDataTable.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GeneratedItems.h"
#include "client/emulation/Sale.h"
#include "client/emulation/requests/EmulatedItemRequests.h"
#include "client/model/Belongings.h"
#include "client/model/Money.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/UISoundManager.h"
#include "engine/base/Log.h"

namespace game {

Request<> EmulatedItemRequests::GetItems() {
    co_await WaitForRandom();
    if (newItemInfo->empty() && IsFirstGift<NewItemInformation>()) beginning->AddItems();
}

// ---- Selling, wearing and enhancing ----

Request<> EmulatedItemRequests::SellItem(std::vector<int64_t> ids) {
    co_await WaitForRandom();
    sell(*this, newItemInfo, ids, [](auto& item) { return item.SELL_PRICE(); }, removeItem);
}

// The item that the slot held before is destroyed.
Request<> EmulatedItemRequests::EquipItemTo(int64_t heroID, int64_t itemID, int slotIdx) {
    co_await WaitForRandom();
    CharacterInformation& hero = *charInfo->at(heroID);
    NewItemInformation& item = *newItemInfo->at(itemID);
    int64_t* slot = slotIdx >= 0 && slotIdx < 6 ? hero.itemSlots()[static_cast<size_t>(slotIdx)] : nullptr;
    if (slot && *slot == itemID) co_return log::error("The slot already holds this item.");

    takeOff(*this, item);
    if (slot) {
        removeItem(*this, *slot);
        *slot = itemID;
    }
    putOn(item, heroID);
    bTutorialEnd = true; // from now on, the player's heroes can die in battles
}

Request<> EmulatedItemRequests::UnequipItem(int64_t itemID) {
    co_await WaitForRandom();
    NewItemInformation& item = *newItemInfo->at(itemID);
    if (!charInfo->contains(item.equip_char_id)) co_return log::error("No hero wears this item.");
    if (!pay(*this, {{REWARD_TYPE::GOLD, item.UNEQUIP_PRICE()}})) co_return log::error("Not enough gold.");
    takeOff(*this, item);
}

Request<> EmulatedItemRequests::FusionItem(int64_t target, std::vector<int64_t> materials) {
    co_await WaitForRandom();
    NewItemInformation& item = *newItemInfo->at(target);
    std::erase(materials, 0);
    int gained = 0;
    for (auto& material : findMaterials(newItemInfo, materials, target)) gained += material->FUSION_EXP();
    if (!pay(*this, {{REWARD_TYPE::GOLD, item.BUILD_PRICE() * static_cast<int>(materials.size())}}))
        co_return log::error("Not enough gold.");
    for (int64_t id : materials) removeItem(*this, id);

    item.exp += gained;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_FillBar);
    for (int needed = item.MAX_EXP(); item.exp >= needed; needed = item.MAX_EXP()) {
        item.exp -= needed;
        AddItemLevel(item);
        if (item.level < item.MAX_LEVEL()) continue;
        item.exp = 0;
        break;
    }
    CountQuests(QUEST_TYPE::FUSION_ITEM);
}

Request<> EmulatedItemRequests::LockItem(int64_t target, bool is_lock) {
    co_await WaitForRandom();
    if (auto item = newItemInfo->valueOr(target, nullptr)) item->is_lock = is_lock;
}

// Replaces the item's record by a new one, so that screens notice the change.
Request<> EmulatedItemRequests::ChangeItemOption(int64_t target, bool lockSlot1, bool lockSlot2, bool lockSlot3,
                                                 bool lockSlot4) {
    co_await WaitForRandom();
    const auto item = newItemInfo->valueOr(target, nullptr);
    if (!item) co_return log::error("Wrong item id.");
    const std::array isKept = {lockSlot1, lockSlot2, lockSlot3, lockSlot4};
    const auto& tables = GameDataTable::Instance();
    const int price = tables.GetItemExchangePay(item->star_rate) + static_cast<int>(std::ranges::count(isKept, true)) *
                                                                       tables.GetItemExchangeLockPay(item->star_rate);
    if (!pay(*this, {{REWARD_TYPE::CASH, price}})) co_return log::error("Not enough cash.");
    auto changed = make<NewItemInformation>(*item);
    ChangeOptions(*changed, isKept);
    newItemInfo->set(target, changed);
}

} // namespace game
