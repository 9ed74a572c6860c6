// Members of CharacterInformation that need the player's data, above all the sum of a hero's battle stats.
#include <algorithm>
#include <cmath>

#include "client/data/Costumes.h"
#include "client/data/GameDataTable.h"
#include "client/data/Growth.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/Limits.h"
#include "client/data/Story.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GemInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ScenarioHeroInformation.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"

namespace game {

// The stats must be the same on every processor and on the server, so a multiplication and an addition must not be
// fused into one operation, which would round only once.
#pragma STDC FP_CONTRACT OFF

// ---- The things that a hero wears ----

template <class T>
using Store = const OrderedMap<int64_t, Shared<T>>*;

static Store<NewItemInformation> itemsOf(const CharacterInformation& hero) {
    if (hero.ITEMS) return hero.ITEMS.get();
    return UserDataManager::Instance ? user().newItemInfo.get() : nullptr;
}
static Store<RuneInformation> runesOf(const CharacterInformation& hero) {
    if (hero.RUNES) return hero.RUNES.get();
    return UserDataManager::Instance ? user().runeInfo.get() : nullptr;
}

constexpr int64_t lockedRuneSlot = -1;

// Sets the id in a slot to 0 if the player has no such item or rune.
template <class T>
static void dropMissing(int64_t& id, Store<T> store, const char* complaint, int64_t detail) {
    if (id == 0 || store->contains(id)) return;
    log::error(complaint, detail);
    id = 0;
}
static void dropMissingRune(int64_t& id, Store<RuneInformation> runes, const char* complaint) {
    if (id != lockedRuneSlot) dropMissing(id, runes, complaint, id);
}

// ---- Sums ----

namespace {

// What items and runes add to each stat, by RUNE_STAT. ITEM_STAT has the same members up to RecoveryRate.
struct Bonuses {
    std::array<int, 22> points{};  // used for AtkPoint, DefPoint and HpPoint
    std::array<float, 22> rates{}; // used for all other stats: points for accuracy and resistance, percent for the rest

    template <class Stat>
    void add(Stat stat, int value, int grinding = 0) {
        int* sum = entryOf(points, stat);
        if (!sum) return;
        *sum = added(*sum, added(value, grinding));
        *entryOf(rates, stat) += static_cast<float>(value) + static_cast<float>(grinding);
    }
    int operator[](RUNE_STAT stat) const { return points[static_cast<size_t>(stat)]; }
    float sum(RUNE_STAT stat) const { return rates[static_cast<size_t>(stat)]; }
    float share(RUNE_STAT stat) const { return sum(stat) / 100; }
};

} // namespace

template <class Row> // a transcendence step or a costume
static void addRow(CharacterStatInfo& stats, const Row& row) {
    stats.ATK = added(stats.ATK, row.ATK);
    stats.DEF = added(stats.DEF, row.DEF);
    stats.HPMaximum = added(stats.HPMaximum, row.HP);
    stats.AtkSpeed += row.AtkSpeed;
    stats.MoveSpeed += row.MoveSpeed;
    stats.CriRate += row.CriRate;
    stats.CriDmgRate += row.CriDmgRate;
    stats.AccuracyRate += static_cast<float>(row.AccuracyRate);
    stats.ResistRate += static_cast<float>(row.ResistRate);
    stats.RecoveryRate += row.RecoveryRate;
}

static void raise(int& stat, float share) { stat = added(stat, roundToInt(share * static_cast<float>(stat))); }
static void raise(float& stat, float share) {
    const float gain = share * stat;
    stat += static_cast<float>(std::nearbyint(double{gain} * 100) / 100);
}

// Adds up base stats, transcendence and costume, then the points of items and runes, then percentages of this sum.
Shared<CharacterStatInfo> CharacterInformation::GetStat(std::array<int64_t, 6>& itemIds,
                                                        std::array<int64_t, 2>& runeIds) {
    auto& tables = GameDataTable::Instance();
    auto& cache = _cached_stat_info;

    if (!cache.stat_info || cache.star != star_rate || cache.vnum != vnum || cache.level != level) {
        cache.stat_info = PureSTAT();
        cache.star = star_rate;
        cache.vnum = vnum;
        cache.level = level;
    }
    auto stats = make<CharacterStatInfo>(*cache.stat_info);

    if (trans_level != 0) {
        if (cache.trans_vnum != vnum || cache.trans_level != trans_level) {
            cache.trans_info = tables.GetHeroTranscendenceDatas(vnum, trans_level);
            cache.trans_vnum = vnum;
            cache.trans_level = trans_level;
        }
        for (auto& step : cache.trans_info) addRow(*stats, *step);
    }
    if (auto worn = costume()) {
        addRow(*stats, *worn);
        stats->AtkRange += worn->AtkRange;
        stats->AtkCount += worn->AtkCount;
    }

    Bonuses bonuses;
    std::array<ITEM_SET, 6> sets{};
    if (auto items = itemsOf(*this)) {
        for (int64_t& id : itemIds) dropMissing(id, items, "[StatInfo] Invalid item id {0}", id);
        for (int slot = 0; int64_t* worn : itemSlots())
            dropMissing(*worn, items, "[StatInfo] Invalid itemSlot{0}", slot++);
        for (size_t slot = 0; slot < 6; slot++) {
            if (itemIds[slot] == 0) continue;
            NewItemInformation& item = *items->at(itemIds[slot]);
            sets[slot] = item.set_type;
            bonuses.add(item.main_stat, item.main_value);
            for (auto& option : item.options()) bonuses.add(option.stat, option.value, option.value_01);
        }
    }
    if (auto runes = runesOf(*this)) {
        for (int64_t& id : runeIds) dropMissingRune(id, runes, "[StatInfo] Invalid rune id {0}");
        dropMissingRune(runeSlot0, runes, "[StatInfo] Invalid v");
        dropMissingRune(runeSlot1, runes, "[StatInfo] Invalid runeSlot1");
        for (int64_t id : runeIds) {
            if (id == 0 || id == lockedRuneSlot) continue;
            RuneInformation& rune = *runes->at(id);
            bonuses.add(rune.main_stat, rune.main_value);
            for (auto& option : rune.options()) bonuses.add(option.stat, option.value);
        }
    }

    if (cache.item_sets != sets) {
        cache.set_info = tables.GetItemSetCompletes({sets.begin(), sets.end()});
        cache.item_sets = sets;
    }
    std::array<float, 11> set{}; // what complete item sets add, by ITEM_SET
    for (auto& row : cache.set_info) {
        set.at(static_cast<size_t>(row->SetType)) += row->Value1;
        if (row->SetType == ITEM_SET::SetSTUN) stats->stunSeconds = row->Value2;
        if (row->SetType == ITEM_SET::SetProperty) stats->decPropValue2 += row->Value2;
    }
    auto ofSet = [&](ITEM_SET type) { return set[static_cast<size_t>(type)]; };

    using enum RUNE_STAT;
    stats->ATK = added(stats->ATK, bonuses[AtkPoint]);
    stats->DEF = added(stats->DEF, bonuses[DefPoint]);
    stats->HPMaximum = added(stats->HPMaximum, bonuses[HpPoint]);
    raise(stats->HPMaximum, bonuses.share(HpPercent) + ofSet(ITEM_SET::SetHP));
    raise(stats->ATK, bonuses.share(AtkPercent) + ofSet(ITEM_SET::SetATK));
    raise(stats->DEF, bonuses.share(DefPercent) + ofSet(ITEM_SET::SetDEF));
    raise(stats->AtkSpeed, bonuses.share(AtkSpeed) + ofSet(ITEM_SET::SetAtkSpeed));
    raise(stats->MoveSpeed, bonuses.share(MoveSpeed));
    stats->HP = stats->HPMaximum;
    stats->CriRate += bonuses.share(CriRate) + ofSet(ITEM_SET::SetCriRate);
    stats->CriDmgRate += bonuses.share(CriDmg) + ofSet(ITEM_SET::SetCriDmg);
    stats->AccuracyRate += bonuses.sum(AccuracyRate);
    stats->ResistRate += bonuses.sum(ResistRate);
    stats->RecoveryRate += bonuses.share(RecoveryRate) + ofSet(ITEM_SET::SetRecovery);
    stats->ignoreDefRate += ofSet(ITEM_SET::SetIgnoreDef);
    stats->stunRate += ofSet(ITEM_SET::SetSTUN);
    stats->addPropValue1 = ofSet(ITEM_SET::SetProperty);
    stats->firstSkillCoolTimeDownRate += bonuses.share(CoolTimeDownRate);
    stats->secondSkillCoolTimeDownRate += bonuses.share(CoolTimeDownRate2);
    return stats;
}

Shared<CharacterStatInfo> CharacterInformation::STAT() {
    std::array items{itemSlot0, itemSlot1, itemSlot2, itemSlot3, itemSlot4, itemSlot5};
    std::array runes{runeSlot0, runeSlot1};
    auto stats = GetStat(items, runes);
    stats->EXP = exp;
    stats->No = vnum;
    stats->Id = id;
    return stats;
}

Shared<CharacterStatInfo> CharacterInformation::PureSTAT() const {
    proto(); // throws for an unknown hero
    return GameDataTable::Instance().GetCharacterInfo(star_rate, vnum, level, false);
}

// ---- Special runes ----

CharacterSpecialRuneStatInfo CharacterInformation::SPECIAL_RUNE_STAT() const {
    std::array runes{runeSlot0, runeSlot1};
    return GetSpecialRuneStat(runes);
}

CharacterSpecialRuneStatInfo CharacterInformation::GetSpecialRuneStat(std::span<int64_t> runeIds) const {
    static const OrderedMap<int64_t, Shared<RuneInformation>> none;
    auto runes = runesOf(*this);
    if (!runes) runes = &none;

    CharacterSpecialRuneStatInfo effects;
    for (int64_t& id : runeIds) {
        dropMissingRune(id, runes, "[StatInfo] Invalid rune id {0}");
        if (id == 0 || id == lockedRuneSlot) continue;
        const RuneInformation& rune = *runes->at(id);
        const auto value = static_cast<float>(rune.main_value);
        using enum RUNE_STAT;
        switch (rune.main_stat) {
            case ReflectionRate: effects.ReflectionRate += value; break;
            case BloodsuckingRate: effects.BloodsuckingRate += value; break;
            case CoolTimeDownRate: effects.CoolTimeDownRate1 += value; break;
            case CoolTimeDownRate2: effects.CoolTimeDownRate2 += value; break;
            case SkillLevelUp: effects.SkillLevelUp = added(effects.SkillLevelUp, rune.main_value); break;
            case KEYDropRate: effects.KeyDropRate += value; break;
            case CASHDropRate: effects.CashDropRate += value; break;
            case ITEMUpgrade: effects.ItemUpgradeRate += value; break;
            default: break;
        }
    }
    return effects;
}

// ---- Awakening, parties and guest heroes ----

bool CharacterInformation::CAN_AWAKE() const {
    auto price = GameDataTable::Instance().GetAwakeFormular(vnum);
    auto* player = UserDataManager::Instance.get();
    return !price.empty() && player && player->userGemInfo &&
           std::all_of(price.begin(), price.end(), [&](const CHeroAwakeData& part) {
               return part.GemType == REWARD_TYPE::NONE ||
                      player->userGemInfo->GetAmount(part.GemType, part.Grade) >= part.Amount;
           });
}

PARTY_TYPE CharacterInformation::PartyType() const {
    return UserDataManager::Instance ? user().GetHeroParty(*this) : PARTY_TYPE::NONE;
}

DateTime CharacterInformationScenario::NextUseTime() const {
    auto row = info ? GameDataTable::Instance().GetScenarioHeroDataForID(info->proto_id) : nullptr;
    return lastUseTime.addMinutes(row ? row->ScenarioHeroCoolTime : 0);
}
bool CharacterInformationScenario::CAN_USE() const { return NextUseTime() < UserDataManager::Now(); }

} // namespace game
