/*
 * Loads the drop groups and sums up what an act can drop. The preview goes through the stages of
 * the act, follows their group numbers to the drop rows, and passes each hero, item or rune row to
 * a helper that adds to one common result without repetitions. It reads the stage, hero, item and
 * rune data too, so these must be loaded before.
 */
#include "client/data/Drops.h"

#include <algorithm>

#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/RewardKind.h"
#include "client/data/Runes.h"
#include "client/data/Stages.h"
#include "client/data/Tables.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Text.h"

namespace game {

void GameDataTable::Initialize_WorldDropDatas() {
    announceLoad(__func__);
    // Rows with the same id are appended to one list, which the first of them creates.
    eachRecord<CWorldDropData>(*needTable("worlddropdata"),
                               [&](auto drop) { tables->worldDropDatas[drop->id].push_back(drop); });
}

Rows<CWorldDropData> GameDataTable::GetDropList(int id) const {
    if (auto* drops = tables->worldDropDatas.find(id)) return *drops;
    // An unknown group is an error, so callers have to filter out numbers that mean no group.
    throw MissingKeyError("[GetDropList]Not foun id = " + std::to_string(id));
}

// ---- Drop preview ----

template <class T>
static void addOnce(std::vector<T>& list, T value) {
    // Compares with the whole list and appends at the end, so values keep the order in which they
    // were first found.
    if (std::find(list.begin(), list.end(), value) == list.end()) list.push_back(value);
}

static void addHero(CWorldDropInfo& info, const CWorldDropData& drop) {
    const auto kind = GameDataTable::Instance().GetHeroInfo(toInt(drop.RewardType02));
    // Drops that name an unknown hero are left out of the preview.
    if (!kind) return;
    const int stars =
        RewardKind::of(drop.RewardType01).Stars({drop.RewardType01, drop.RewardType02, drop.RewardType03});
    // A hero is listed once by vnum with the highest rank found: 3 stars in one stage and 5 in
    // another give one entry with 5.
    const auto known = std::ranges::find_if(info.hero_List, [&](auto& hero) { return hero.kind->vnum == kind->vnum; });
    if (known == info.hero_List.end()) info.hero_List.push_back({kind, stars});
    else known->stars = std::max(known->stars, stars);
}

static void addSets(CWorldDropInfo& info, const CItemPerData& box) {
    using enum ITEM_SET;
    // A set with weight 0 is left out. The order applies within a box; a later box appends just
    // the sets that are not listed yet.
    for (ITEM_SET set : {SetATK, SetHP, SetDEF, SetCriRate, SetCriDmg, SetRecovery, SetIgnoreDef, SetSTUN, SetProperty,
                         SetAtkSpeed}) // the order in which the preview shows them
        if (box.WeightOf(set) > 0) addOnce(info.item_setList, set);
}

static void addRunes(CWorldDropInfo& info, const CRunePerData& box) {
    for (RUNE_TYPE type : box.GetTypes()) addOnce(info.rune_typeList, type);
}

CWorldDropInfo GameDataTable::BuildDropData(WORLD_TYPE world_type, int act, DUNGEON_DIFFICULTY difficulty) const {
    CWorldDropInfo info;
    // Stages are numbered from 1, so the last number is included.
    for (int number = 1, stages = GetStageCount(world_type, act, difficulty); number <= stages; number++) {
        auto stage = GetStageRewardInfo(world_type, act, number, difficulty);
        for (int group :
             {stage.drop_item01, stage.drop_item02, stage.drop_item03, stage.drop_item04, stage.drop_item05}) {
            // 0 marks an unused drop slot. Without this check GetDropList would look for group 0
            // and throw if there is none.
            if (group == 0) continue;
            for (auto& drop : GetDropList(group)) {
                // RewardType02 holds the hero number, but for items and runes RewardType03 holds
                // the number of the box whose possible results are listed. Rows of other types add
                // nothing.
                if (drop->RewardType01 == REWARD_TYPE::HERO) addHero(info, *drop);
                else if (drop->RewardType01 == REWARD_TYPE::ITEM)
                    addSets(info, *GetItemPerData(toInt(drop->RewardType03)));
                else if (drop->RewardType01 == REWARD_TYPE::RUNE)
                    addRunes(info, *GetRunePerData(toInt(drop->RewardType03)));
            }
        }
    }
    return info;
}

RECORD(CWorldDropData) {
    FIELDS(id, RewardType01, RewardType02, RewardType03, RewardMinValue, RewardMaxValue, PerValue);
}

} // namespace game
