// The requests of the old inventory: to wear and sell items, choose the leader hero, and take heroes out of parties.
#include <algorithm>

#include "client/data/MemberText.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/items/inventory/FusionScript.h"
#include "client/items/inventory/InventoryScript.h"
#include "client/model/Belongings.h"
#include "client/model/HeroNames.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"

namespace game {

static BoxText question(std::string text) {
    return {.text = std::move(text), .confirm = "Text_Yes", .refuse = "Text_No", .bNoLocalization = true};
}

void InventoryScript::Begin(Task<> task) {
    if (!work.isRunning()) work = start(std::move(task));
}

void InventoryScript::EquipConfirm() { Begin(EquipProcess()); }
void InventoryScript::UnEquipConfirm() { Begin(UnequipProcess()); }
void InventoryScript::SellConfirm() { Begin(SellProcess()); }
void InventoryScript::OnLeaderChange() { Begin(LeaderProcess(selectedCharacterUID)); }

// ---- Items ----

Task<> InventoryScript::EquipProcess() {
    const auto item = ItemOf(selectedItemUID);
    const auto hero = Hero();
    if (!item || !hero) co_return;
    const int slot = item->SLOT_IDX();
    if (const auto worn = ItemOf(*hero->itemSlots()[static_cast<size_t>(slot)])) {
        if (worn->is_lock) {
            co_await MessageBox::Tell("Text_LockItem_NotEquip", "Text_OK");
            co_return;
        }
        if (!co_await MessageBox::Confirm(localized("Text_MountItemGoesAway", worn->ITEM_NAME(), shortNameOf(*hero)),
                                          "Text_Yes", "Text_No"))
            co_return;
    }
    {
        BusySign busy;
        co_await user().items().EquipItemTo(hero->id, item->id, slot);
    }
    RefreshItemInventory();
    ChooseItem(ItemOf(item->id) ? item->id : 0);
}

Task<> InventoryScript::UnequipProcess() {
    const auto item = ItemOf(selectedItemUID);
    if (!item) co_return;
    const int price = item->UNEQUIP_PRICE();
    if (!co_await MessageBox::Confirm(question(localized("Text_ReleaseItem", price)))) co_return;
    if (user().userinfo->gold < price) {
        co_await MessageBox::Tell("Text_Store_NotEnoughGOLD");
        co_return;
    }
    {
        BusySign busy;
        co_await user().items().UnequipItem(item->id);
    }
    ChooseItem(item->id);
}

Task<> InventoryScript::SellProcess() {
    const auto item = ItemOf(selectedItemUID);
    if (!item) co_return;
    if (item->equip_char_id != 0) {
        co_await MessageBox::Tell("Text_FreeTheEquipment", "Text_OK");
        co_return;
    }
    if (!co_await MessageBox::Confirm(question(localized("Text_SellTheEquipment", item->SELL_PRICE())))) co_return;
    {
        BusySign busy;
        co_await user().items().SellItem({item->id});
    }
    RefreshItemInventory();
    ChooseItem(0);
}

// ---- Heroes ----

Task<> InventoryScript::LeaderProcess(int64_t id) {
    auto& player = user();
    if (!id || id == player.userinfo->leaderHeroID) co_return;
    bool accepted = false;
    {
        BusySign busy;
        co_await player.account().SetPlayerLeader(id, tiedToTask([&](bool answer) { accepted = answer; }));
    }
    if (accepted) RefreshHeroInventory(); // marks the new leader hero
    co_await MessageBox::Tell(accepted ? "Text_Ok_ChangeLeader" : "Text_Err_ChangeLeader");
}

void InventoryScript::SetLeaderDefault(Party& party) {
    const auto places = party.GetPartySlotArr();
    for (int i = 0; i < static_cast<int>(places.size()); i++)
        if (places[static_cast<size_t>(i)] != 0) party.leader = i;
}

// Takes a hero out of all his parties, so that he can be consumed as a material. If he is the only member of one of
// them, all parties stay as they are.
Task<> InventoryScript::UnRegPartyProcess(int64_t id) {
    auto& player = user();
    const auto hero = ownHero(id);
    if (!hero || !player.partyInfo) co_return;
    const auto nameOf = [](PARTY_TYPE type) { return memberText<"Text_PartyType_">(type); };
    const std::string text = localized("Text_ParyMemberIsNotFusionMaterial", nameOf(hero->PartyType()));
    if (!co_await MessageBox::Confirm(BoxText{.text = text, .bNoLocalization = true})) co_return;

    struct Change {
        PARTY_TYPE type;
        int index;
        Shared<Party> party;
    };
    std::vector<Change> changes;
    for (auto& [type, parties] : *player.partyInfo)
        for (auto& [index, party] : parties) {
            const int place = party->GetPartySlot(id) - 1;
            if (place < 0) continue;
            if (party->Count() == 1) {
                co_await MessageBox::Tell(localized("Text_PartyMemberAtLeastOne", nameOf(type)));
                co_return;
            }
            auto changed = make<Party>(*party);
            changed->Set(place, 0);
            if (changed->leader == place) SetLeaderDefault(*changed);
            changes.push_back({type, index, changed});
        }
    {
        BusySign busy;
        for (auto& [type, index, party] : changes) co_await player.parties().SetParty(type, index, party);
    }
    if (heroInventory) heroInventory->SetDisableHero(id, hero->PartyType() != PARTY_TYPE::NONE);
}

} // namespace game
