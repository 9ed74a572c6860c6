// Items, and which heroes wear them.
#include "client/model/Belongings.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"

namespace game {
namespace {

struct ItemInfoResult : DefaultResult {
    OrderedMap<std::string, Shared<NewItemInformation>> itemInfo; // by uid
};
struct ItemSellResult : DefaultResult {
    int gold = 0;
};
struct UnequipResult : DefaultResult {
    int gold = 0;
};
struct FusionItemResult : DefaultResult {
    int gold = 0;
    Shared<NewItemInformation> updateItem;
};
struct ItemOptionChangeResult : DefaultResult {
    Shared<NewItemInformation> updateItem;
};

} // namespace

Request<> NetworkItemRequests::GetItems() {
    auto answer = co_await Ask<ItemInfoResult>(NetworkForm("getItemInfo"));
    auto before = *newItemInfo;
    newItemInfo->clear();
    if (!answer->r) co_return Refused(*answer);
    newItemInfo = byUid(answer->itemInfo);
    keepNewMarks(before, *newItemInfo);
}

Request<> NetworkItemRequests::SellItem(std::vector<int64_t> ids) {
    NetworkForm form("sellItem");
    form.AddField("ids[]", ids);
    auto answer = co_await Ask<ItemSellResult>(form);
    if (!answer->r) co_return Refused(*answer);
    removeItems(*this, ids);
    userinfo->gold = answer->gold;
}

// Destroys the item that was in the slot before.
Request<> NetworkItemRequests::EquipItemTo(int64_t heroID, int64_t itemID, int slotIdx) {
    NetworkForm form("equipItem");
    form.AddField("itemId", itemID);
    form.AddField("characterId", heroID);
    form.AddField("characterItemSlot", slotIdx);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return Refused(*answer);
    auto hero = findOwned(charInfo, heroID);
    if (hero && slotIdx >= 0 && slotIdx < 6) {
        int64_t& slot = *hero->itemSlots()[slotIdx];
        if (slot != itemID) removeItem(*this, slot);
        if (auto item = findOwned(newItemInfo, itemID)) takeOff(*this, *item);
        slot = itemID;
    }
    if (auto item = findOwned(newItemInfo, itemID)) putOn(*item, heroID);
    bTutorialEnd = true;
}

Request<> NetworkItemRequests::UnequipItem(int64_t itemID) {
    NetworkForm form("unEquipItem");
    form.AddField("itemId", itemID);
    auto answer = co_await Ask<UnequipResult>(form);
    if (!answer->r) co_return Refused(*answer);
    if (auto item = findOwned(newItemInfo, itemID)) takeOff(*this, *item);
    userinfo->gold = answer->gold;
}

Request<> NetworkItemRequests::FusionItem(int64_t target, std::vector<int64_t> materials) {
    NetworkForm form("fusionItem");
    form.AddField("targetItem", target);
    form.AddField("materials[]", materials);
    auto answer = co_await Ask<FusionItemResult>(form);
    if (!answer->r && answer->e == "ERR_ALREADY_MAX_LEVEL")
        co_return co_await TellPlayer("Text_AlreadyMaxLevel", 10000, "Text_OK");
    if (!answer->r) co_return Refused(*answer);
    if (auto& item = answer->updateItem) {
        newItemInfo->set(item->id, item);
        removeItems(*this, materials);
    }
    userinfo->gold = answer->gold;
}

Request<> NetworkItemRequests::LockItem(int64_t target, bool is_lock) {
    NetworkForm form("lockItem");
    form.AddField("target", target);
    form.AddField("lock", is_lock ? "1" : "0");
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return Refused(*answer);
    if (auto item = findOwned(newItemInfo, target)) item->is_lock = is_lock;
}

// Rerolls the options that are not locked.
Request<> NetworkItemRequests::ChangeItemOption(int64_t target, bool lockSlot1, bool lockSlot2, bool lockSlot3,
                                                bool lockSlot4) {
    NetworkForm form("item/resetOption");
    form.AddField("itemId", target);
    if (lockSlot1) form.AddField("opt_lock[]", 1);
    if (lockSlot2) form.AddField("opt_lock[]", 2);
    if (lockSlot3) form.AddField("opt_lock[]", 3);
    if (lockSlot4) form.AddField("opt_lock[]", 4);
    if (!lockSlot1 && !lockSlot2 && !lockSlot3 && !lockSlot4) form.AddField("opt_lock[]", 0);
    auto answer = co_await Ask<ItemOptionChangeResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    if (auto& item = answer->updateItem) newItemInfo->set(item->id, item);
}

RECORD_FROM(ItemInfoResult, DefaultResult) { FIELDS(itemInfo); }
RECORD_FROM(ItemSellResult, DefaultResult) { FIELDS(gold); }
RECORD_FROM(UnequipResult, DefaultResult) { FIELDS(gold); }
RECORD_FROM(FusionItemResult, DefaultResult) { FIELDS(gold, updateItem); }
RECORD_FROM(ItemOptionChangeResult, DefaultResult) { FIELDS(updateItem); }

} // namespace game
