#include <set>

#include "client/data/Constants.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/Sale.h"
#include "client/emulation/requests/EmulatedItemRequests.h"
#include "client/model/Belongings.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"

namespace game {

Request<> EmulatedItemRequests::GetRunes() {
    co_await WaitForRandom();
    if (runeInfo->empty() && IsFirstGift<RuneInformation>()) beginning->AddRunes();
}

// Sells all of these runes, or none if one of them can't be sold.
Request<> EmulatedItemRequests::SellRune(std::vector<int64_t> ids) {
    co_await WaitForRandom();
    for (int64_t id : std::set(ids.begin(), ids.end())) {
        const auto rune = runeInfo->valueOr(id, nullptr);
        if (!rune) co_return log::error("No target rune.");
        if (rune->is_lock) co_return log::error("Cannot sell locked rune.");
        if (rune->equip_char_id != 0) co_return log::error("Cannot sell equipped rune.");
    }
    sell(*this, runeInfo, ids, [](auto& rune) { return rune.SELL_PRICE(); }, removeRune);
}

Request<> EmulatedItemRequests::LockRune(int64_t target, bool is_lock) {
    co_await WaitForRandom();
    const auto rune = runeInfo->valueOr(target, nullptr);
    if (!rune) co_return log::error("Wrong rune id.");
    rune->is_lock = is_lock;
}

// ---- Runes of heroes ----

Request<bool> EmulatedItemRequests::OpenRuneSlot(int64_t heroID, int slotIdx, Callback<bool> onResponse) {
    co_await WaitForRandom();
    if (slotIdx != 1) co_return log::error("Wrong rune slot index.");
    const auto hero = charInfo->valueOr(heroID, nullptr);
    if (!hero) co_return log::error("Wrong hero id.");
    if (hero->IS_SECOND_RUNE_SLOT_OPEN()) co_return log::error("Target rune slot is open.");
    if (hero->trans_level < 1) co_return log::error("Target hero must be transcended.");
    constexpr int price = Constants::SECOND_RUNE_SLOT_OPEN_COST;
    if (userinfo->cash < price) co_return log::error("Not enough cash.");
    userinfo->cash -= price;
    hero->runeSlot1 = 0;
    onResponse(true);
}

// The rune that the slot held before is destroyed.
Request<> EmulatedItemRequests::EquipRuneTo(int64_t heroID, int64_t runeID, int slotIdx) {
    co_await WaitForRandom();
    const auto hero = charInfo->valueOr(heroID, nullptr);
    if (!hero) co_return log::error("Wrong hero id.");
    const auto rune = runeInfo->valueOr(runeID, nullptr);
    if (!rune) co_return log::error("Wrong rune id.");
    if (slotIdx != 0 && slotIdx != 1) co_return log::error("Wrong rune slot index.");
    if (slotIdx == 1 && !hero->IS_SECOND_RUNE_SLOT_OPEN()) co_return log::error("Target rune slot is not open.");

    int64_t& slot = slotIdx == 0 ? hero->runeSlot0 : hero->runeSlot1;
    const auto replaced = runeInfo->valueOr(slot, nullptr);
    const auto other = runeInfo->valueOr(slotIdx == 0 ? hero->runeSlot1 : hero->runeSlot0, nullptr);
    if (replaced == rune) co_return log::error("The slot already holds this rune.");
    if (replaced && replaced->is_lock) co_return log::error("The rune in target rune slot is locked.");
    if (other && other->itemType == rune->itemType) co_return log::error("Cannot equip same type rune in other slot.");

    takeOff(*this, *rune);
    removeRune(*this, slot);
    slot = runeID;
    putOn(*rune, heroID);
}

Request<> EmulatedItemRequests::UnequipRune(int64_t runeID) {
    co_await WaitForRandom();
    const auto rune = runeInfo->valueOr(runeID, nullptr);
    if (!rune) co_return log::error("Wrong rune id.");
    if (!charInfo->contains(rune->equip_char_id)) co_return log::error("Wrong hero id.");
    const int price = rune->UNEQUIP_PRICE();
    if (userinfo->soulcoin < price) co_return log::error("Not enough soul coin.");
    takeOff(*this, *rune);
    userinfo->soulcoin -= price;
}

// ---- Growth ----

Request<> EmulatedItemRequests::EnhanceRune(int64_t target, std::vector<int64_t> materials) {
    co_await WaitForRandom();
    const auto rune = runeInfo->valueOr(target, nullptr);
    if (!rune) co_return log::error("Wrong rune id.");
    const int price = rune->BUILD_PRICE() * static_cast<int>(materials.size());
    if (userinfo->gold < price) co_return log::error("Not enough gold.");
    std::set<int64_t> used = {target};
    int gained = 0;
    for (int64_t id : materials) {
        const auto material = runeInfo->valueOr(id, nullptr);
        if (!material || !used.insert(id).second) co_return log::error("Wrong rune id.");
        if (material->equip_char_id != 0) co_return log::error("Cannot use equipped rune as material.");
        gained += material->FUSION_EXP();
    }

    userinfo->gold -= price;
    rune->exp += gained;
    for (int needed = rune->MAX_EXP(); rune->exp >= needed; needed = rune->MAX_EXP()) {
        rune->exp -= needed;
        AddRuneLevel(*rune);
        if (rune->level < rune->MAX_LEVEL()) continue;
        rune->exp = 0;
        break;
    }
    for (int64_t id : materials) removeRune(*this, id);
}

// Returns why a rune can't be promoted with this material, or null.
static const char* promotionFault(const UserDataManager& player, const RuneInformation* rune,
                                  const RuneInformation* material) {
    if (!rune || !material || rune == material) return "Wrong rune id.";
    if (rune->LEVEL() < rune->MAX_LEVEL()) return "Target rune's level is not max.";
    if (material->LEVEL() < material->MAX_LEVEL()) return "Material rune's level is not max.";
    if (material->equip_char_id != 0) return "Cannot use equipped rune as material.";
    if (material->is_lock) return "Cannot use locked rune as material.";
    if (rune->grade != material->grade) return "Material rune's grade is different from target rune.";
    if (rune->equip_char_id != 0 && !player.charInfo->contains(rune->equip_char_id)) return "Wrong hero id.";
    return nullptr;
}

static RUNE_GRADE nextGrade(RUNE_GRADE grade) {
    return grade == RUNE_GRADE::LEGEND ? grade : static_cast<RUNE_GRADE>(static_cast<int>(grade) + 1);
}

// A promoted rune begins the next grade at level 1. LEGEND is the last grade: the rune stays at the highest level.
static int levelAfter(const RuneInformation& rune) { return rune.grade == RUNE_GRADE::LEGEND ? rune.MAX_LEVEL() : 1; }

// The new rune takes the place of the old one, also on the hero that wears it.
static void replaceRune(UserDataManager& player, const RuneInformation& old, int64_t material,
                        const Shared<RuneInformation>& rune) {
    rune->equip_char_id = old.equip_char_id;
    if (auto wearer = player.charInfo->valueOr(old.equip_char_id, nullptr))
        for (int64_t* slot : wearer->runeSlots())
            if (*slot == old.id) *slot = rune->id;
    removeRune(player, material);
    removeRune(player, old.id);
    player.runeInfo->add(rune->id, rune);
}

Request<Shared<RuneInformation>> EmulatedItemRequests::RandomPromoteRune(int64_t target, int64_t material,
                                                                         Callback<Shared<RuneInformation>> onResponse) {
    co_await WaitForRandom();
    const auto old = runeInfo->valueOr(target, nullptr);
    if (auto fault = promotionFault(*this, old.get(), runeInfo->valueOr(material, nullptr).get()))
        co_return log::error(fault);
    const int price = old->RANDOM_PROMOTE_PRICE();
    if (userinfo->gold < price) co_return log::error("Not enough gold.");
    auto rune = CreateNewRune(old->itemType, nextGrade(old->grade), levelAfter(*old));
    userinfo->gold -= price;
    replaceRune(*this, *old, material, rune);
    onResponse(rune);
}

Request<Shared<RuneInformation>> EmulatedItemRequests::FixedPromoteRune(int64_t target, int64_t material,
                                                                        Callback<Shared<RuneInformation>> onResponse) {
    co_await WaitForRandom();
    const auto old = runeInfo->valueOr(target, nullptr);
    if (auto fault = promotionFault(*this, old.get(), runeInfo->valueOr(material, nullptr).get()))
        co_return log::error(fault);
    const int price = old->FIXED_PROMOTE_PRICE();
    if (userinfo->soulcoin < price) co_return log::error("Not enough soul coin.");
    auto rune = CreateNewRuneWithFixedMainStat(old->itemType, nextGrade(old->grade), old->main_stat, levelAfter(*old));
    userinfo->soulcoin -= price;
    replaceRune(*this, *old, material, rune);
    onResponse(rune);
}

} // namespace game
