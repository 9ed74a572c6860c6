#include "client/model/Belongings.h"

#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"

namespace game {

template <class T>
static Shared<T> find(ById<T> PlayerData::* things, int64_t id) {
    const UserDataManager* player = UserDataManager::Instance.get();
    return player && player->*things && id != 0 ? (player->*things)->valueOr(id, nullptr) : nullptr;
}
Shared<CharacterInformation> ownHero(int64_t id) { return find(&PlayerData::charInfo, id); }
Shared<NewItemInformation> ownItem(int64_t id) { return find(&PlayerData::newItemInfo, id); }
Shared<RuneInformation> ownRune(int64_t id) { return find(&PlayerData::runeInfo, id); }
Shared<GrinderInformation> ownGrinder(int64_t id) { return find(&PlayerData::GrinderInfos, id); }

std::vector<Shared<CharacterInformation>> ownHeroes() {
    std::vector<Shared<CharacterInformation>> heroes;
    for (auto& [id, hero] : *user().charInfo) heroes.push_back(hero);
    return heroes;
}

bool ownsCostume(const UserDataManager& player, int costume) {
    const auto& owned = player.costumeInfos;
    return owned && std::ranges::any_of(*owned, [costume](auto& each) { return each->cnum == costume; });
}

bool isCostumeSold(int costume) {
    const auto offer = GameDataTable::Instance().GetShopCostumeData(costume);
    return offer->id != 0 && offer->visibleType && GameDataTable::Instance().IsSellTime(offer);
}

void takeOff(UserDataManager& player, NewItemInformation& item) {
    if (auto wearer = player.charInfo->valueOr(item.equip_char_id, nullptr))
        for (int64_t* slot : wearer->itemSlots())
            if (*slot == item.id) *slot = 0;
    item.equip_char_id = 0;
}

void takeOff(UserDataManager& player, RuneInformation& rune) {
    if (auto wearer = player.charInfo->valueOr(rune.equip_char_id, nullptr))
        for (int64_t* slot : wearer->runeSlots())
            if (*slot == rune.id) *slot = 0;
    rune.equip_char_id = 0;
}

template <class T>
static void wear(T& thing, int64_t hero) {
    thing.equip_char_id = hero;
    thing.bNewItem = false;
}
void putOn(NewItemInformation& item, int64_t hero) { wear(item, hero); }
void putOn(RuneInformation& rune, int64_t hero) { wear(rune, hero); }

void removeItem(UserDataManager& player, int64_t id) {
    auto item = player.newItemInfo->valueOr(id, nullptr);
    if (!item) return;
    takeOff(player, *item);
    player.newItemInfo->remove(id);
}

void removeRune(UserDataManager& player, int64_t id) {
    auto rune = player.runeInfo->valueOr(id, nullptr);
    if (!rune) return;
    takeOff(player, *rune);
    player.runeInfo->remove(id);
}

static void leaveParties(UserDataManager& player, int64_t hero) {
    if (!player.partyInfo) return;
    for (auto& [type, parties] : *player.partyInfo)
        for (auto& [index, party] : parties) {
            if (!party) continue;
            for (int slot = 0; slot < 8; slot++)
                if (party->Get(slot) == hero) party->Set(slot, 0);
            party->RefreshLeader();
        }
}

void renameHero(UserDataManager& player, int64_t from, int64_t to) {
    if (from == to) return;
    if (player.userinfo && player.userinfo->leaderHeroID == from) player.userinfo->leaderHeroID = to;
    for (auto& [id, item] : *player.newItemInfo)
        if (item->equip_char_id == from) item->equip_char_id = to;
    for (auto& [id, rune] : *player.runeInfo)
        if (rune->equip_char_id == from) rune->equip_char_id = to;
    if (player.partyInfo)
        for (auto& [type, parties] : *player.partyInfo)
            for (auto& [index, party] : parties)
                for (int slot = 0; party && slot < 8; slot++)
                    if (party->Get(slot) == from) party->Set(slot, to);
    if (player.heroFavorites)
        for (auto& heroes : *player.heroFavorites) std::replace(heroes.begin(), heroes.end(), from, to);
}

void removeHeroes(UserDataManager& player, const std::vector<int64_t>& ids) {
    for (int64_t id : ids) removeHero(player, id);
}
void removeItems(UserDataManager& player, const std::vector<int64_t>& ids) {
    for (int64_t id : ids) removeItem(player, id);
}
void removeRunes(UserDataManager& player, const std::vector<int64_t>& ids) {
    for (int64_t id : ids) removeRune(player, id);
}

void removeHero(UserDataManager& player, int64_t id) {
    if (!player.charInfo->remove(id)) return;
    for (auto& [itemId, item] : *player.newItemInfo)
        if (item->equip_char_id == id) item->equip_char_id = 0;
    for (auto& [runeId, rune] : *player.runeInfo)
        if (rune->equip_char_id == id) rune->equip_char_id = 0;
    leaveParties(player, id);
    if (player.heroFavorites)
        for (auto& heroes : *player.heroFavorites) std::erase(heroes, id);
}

void replaceHero(UserDataManager& player, const CharacterInformation& old, const Shared<CharacterInformation>& hero) {
    hero->itemSlot0 = old.itemSlot0;
    hero->itemSlot1 = old.itemSlot1;
    hero->itemSlot2 = old.itemSlot2;
    hero->itemSlot3 = old.itemSlot3;
    hero->itemSlot4 = old.itemSlot4;
    hero->itemSlot5 = old.itemSlot5;
    hero->runeSlot0 = old.runeSlot0;
    hero->runeSlot1 = old.runeSlot1;
    const int64_t before = old.id;
    player.charInfo->remove(before);
    player.charInfo->set(hero->id, hero);
    renameHero(player, before, hero->id);
}

} // namespace game
