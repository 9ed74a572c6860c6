/*
 * Loads the tables of the arena league and of the preset opponents into the shared `tables`, and
 * answers questions about them. The Initialize functions must run first, since the lookups read
 * only what these have stored. League rows are found by tier, and then by rank, percentage or
 * victories. Preset rows are joined by group numbers: a group selects the heroes, and each hero's
 * itemNumber selects the items, from which the hero, item and party records are built. The RECORD
 * blocks at the end tie table columns to members.
 */
#include "client/data/Arena.h"

#include <algorithm>

#include "client/data/Tables.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"

namespace game {

// ---- League ----

void GameDataTable::Initialize_ArenaDefine() {
    announceLoad(__func__);
    auto csv = findTable("arena_defines");
    // The league tables may be absent: the dictionary then stays empty and GetArenaInfo() returns
    // null for each tier.
    if (!csv) return;
    eachRecord<CArenaDefine>(*csv, [&](auto tier) { tables->arenaDefinesDict.add(tier->ArenaClass, tier); });
}

void GameDataTable::Initialize_ArenaRewards() {
    announceLoad(__func__);
    auto csv = findTable("arena_rewards");
    if (!csv) return;
    eachRecord<CArenaReward>(*csv, [&](auto reward) {
        // The table has whole percents, while GetCurrentArenaReward() compares with a fraction: 10
        // becomes 0.1.
        reward->ArenaGradePercentMin /= 100;
        reward->ArenaGradePercentMax /= 100;
        // A tier has several rows. They keep the order of the table, which decides when more than
        // one row fits.
        tables->arenaRewardsDict[reward->ArenaClass].push_back(reward);
    });
}

void GameDataTable::Initialize_ArenaVictoryRewards() {
    announceLoad(__func__);
    auto csv = findTable("arena_victory_reward");
    if (!csv) return;
    eachRecord<CArenaVictoryReward>(*csv, [&](auto reward) {
        // The order of the table matters here: GetArenaVictoryReward() takes the last row of a
        // grade as the longest streak.
        tables->arenaVictoryRewardsDict[reward->grade].push_back(reward);
    });
}

Row<CArenaDefine> GameDataTable::GetArenaInfo(ARENA_TIER tier) const {
    return tables->arenaDefinesDict.valueOr(tier, nullptr);
}
Rows<CArenaReward> GameDataTable::GetArenaRewards(ARENA_TIER tier) const {
    return tables->arenaRewardsDict.valueOr(tier, {});
}

// Both ends of the range count, so ranks 2 and 5 both fit a row for 2 to 5. Percentage rows are
// passed over, and the first fitting row wins.
static Row<CArenaReward> rewardOfRank(const Rows<CArenaReward>& rewards, int64_t rank) {
    for (auto& reward : rewards)
        if (reward->IS_IN_RANK() && reward->ArenaGradeRankMin <= rank && rank <= reward->ArenaGradeRankMax)
            return reward;
    return nullptr;
}

Row<CArenaReward> GameDataTable::GetCurrentArenaReward(ARENA_TIER tier, int64_t rank, float rank_rate) const {
    auto rewards = GetArenaRewards(tier);
    // A row for ranks goes before any row for percentages, wherever they stand in the table. Rank
    // 3 gets the row for ranks 2 to 5 even if its rate of 0.05 also fits a row for 0 to 0.1.
    if (auto reward = rewardOfRank(rewards, rank)) return reward;
    // Both limits count here too, so a rate exactly on the border of two rows gets the earlier
    // one.
    for (auto& reward : rewards)
        if (!reward->IS_IN_RANK() && reward->ArenaGradePercentMin <= rank_rate &&
            rank_rate <= reward->ArenaGradePercentMax)
            return reward;
    return nullptr;
}

// Tells whether a row for ranks covers this rank; a reward by percentage does not count.
bool GameDataTable::IsInRank(ARENA_TIER tier, int64_t rank) const {
    return rewardOfRank(GetArenaRewards(tier), rank) != nullptr;
}

Row<CArenaVictoryReward> GameDataTable::GetArenaVictoryReward(ARENA_TIER tier, int victories) const {
    auto* rewards = tables->arenaVictoryRewardsDict.find(tier);
    if (!rewards) return nullptr;
    for (auto& reward : *rewards)
        if (reward->victories == victories) return reward;
    // back() needs at least one row. This holds because loading creates a grade's list only to put
    // a row in it.
    auto& longest = rewards->back(); // the last row also counts for longer streaks
    // With rows for 2, 3 and 5 victories, 7 victories get the row for 5. 4 victories get null,
    // because the last row asks for more and no row matches exactly.
    return longest->victories > victories ? nullptr : longest;
}

// ---- Preset opponents ----

void GameDataTable::Initialize_ArenaTwoHeroDataTable() {
    announceLoad(__func__);
    // The result of needTable() is used without a check: unlike the league tables, this one has to
    // exist.
    eachRecord<CArenaTwoHeroData>(*needTable("ArenaTwoHeroData"), [&](auto hero) {
        addFirst(tables->ArenaTwoHeroDatas, hero->id, hero,
                 "[Initialize_ArenaTwoHeroDataTable] Duplicate key (ArenaTwoHeroData ID:{0})");
    });
}

void GameDataTable::Initialize_ArenaTwoItemDataTable() {
    announceLoad(__func__);
    eachRecord<CArenaTwoItemData>(*needTable("ArenaTwoItemData"), [&](auto item) {
        addFirst(tables->ArenaTwoItemDatas, item->id, item,
                 "[Initialize_ArenaTwoItemDataTable] Duplicate key (ArenaTwoItemData ID:{0})");
    });
}

Rows<CArenaTwoHeroData> GameDataTable::GetAllArenaHeroDatas() const { return rowsOf(tables->ArenaTwoHeroDatas); }

Rows<CArenaTwoHeroData> GameDataTable::GetArenaHeroDatas(int group) const {
    auto heroes = GetAllArenaHeroDatas();
    // Removes rows from the local list only; the table keeps them. An unknown group leaves an
    // empty list.
    std::erase_if(heroes, [&](auto& hero) { return hero->group != group; });
    return heroes;
}

Rows<CArenaTwoItemData> GameDataTable::GetArenaItemDatas(int group) const {
    auto items = rowsOf(tables->ArenaTwoItemDatas);
    std::erase_if(items, [&](auto& item) { return item->group != group; });
    return items;
}

// The row's id becomes the item's id, by which GetArenaHeroInfo() links the item to a slot of its
// hero.
Shared<NewItemInformation> GameDataTable::CreateItemNew(const CArenaTwoItemData& itemData) {
    auto item = make<NewItemInformation>();
    item->id = itemData.id;
    item->itemType = itemData.item_type;
    item->set_type = itemData.item_set;
    item->grade = itemData.item_grade;
    item->star_rate = itemData.itemStarRate;
    item->level = itemData.ItemLevel;
    item->main_stat = itemData.item_MainStat;
    item->main_value = itemData.item_MainValue;
    item->opt1_stat = itemData.item_OptStat1;
    item->opt1_value = itemData.item_OptValue1;
    item->opt2_stat = itemData.item_OptStat2;
    item->opt2_value = itemData.item_OptValue2;
    item->opt3_stat = itemData.item_OptStat3;
    item->opt3_value = itemData.item_OptValue3;
    item->opt4_stat = itemData.item_OptStat4;
    item->opt4_value = itemData.item_OptValue4;
    return item;
}

// Returns the address of a member so that the caller can write the item's id there. The pointer is
// good only as long as the hero exists. A type without a slot gives null.
static int64_t* slotOf(CharacterInformation& hero, ITEM_TYPE piece) {
    switch (piece) {
        case ITEM_TYPE::SWORD: return &hero.itemSlot0;
        case ITEM_TYPE::PLATE: return &hero.itemSlot1;
        case ITEM_TYPE::ROBE: return &hero.itemSlot2;
        case ITEM_TYPE::EARRING: return &hero.itemSlot3;
        case ITEM_TYPE::NECKLACE: return &hero.itemSlot4;
        case ITEM_TYPE::RING: return &hero.itemSlot5;
        default: return nullptr;
    }
}

OrderedMap<int64_t, Shared<CharacterInformation>> GameDataTable::GetArenaHeroInfo(int group) const {
    OrderedMap<int64_t, Shared<CharacterInformation>> heroes;
    for (auto& row : GetArenaHeroDatas(group)) {
        auto hero = make<CharacterInformation>();
        hero->id = row->id;
        hero->vnum = row->vnum;
        hero->skill_level_0 = row->skillLevel1;
        hero->skill_level_1 = row->skillLevel2;
        hero->star_rate = row->star;
        hero->level = row->level;
        // Made for each hero, so a hero without items has an empty dictionary rather than a null
        // one.
        hero->ITEMS = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
        for (auto& itemRow : GetArenaItemDatas(row->itemNumber)) {
            auto item = CreateItemNew(*itemRow);
            // The slot stores the id, while ITEMS below holds the item itself. An item without a
            // slot still gets into ITEMS, and of two items of one type the later takes the slot.
            if (auto* slot = slotOf(*hero, item->itemType)) *slot = item->id;
            hero->ITEMS->add(item->id, item);
        }
        heroes.add(hero->id, hero);
    }
    return heroes;
}

Shared<Party> GameDataTable::GetArenaPartyInfo(int value) const {
    auto party = make<Party>();
    for (auto& hero : GetArenaHeroDatas(value)) {
        // The table counts places from 1 and the party from 0, so place 6 is stored as 5. Heroes
        // with a place outside 1 to 6 are not put into the party.
        if (hero->partySlot >= 1 && hero->partySlot <= 6) party->Set(hero->partySlot - 1, hero->id);
        // The leader is a place counted from 0, not a hero's id: partySlot 3 gives 2. If several
        // heroes of the group are marked, the last one counts.
        if (hero->bleader) party->leader = hero->partySlot - 1;
    }
    return party;
}

// Gives the highest group number, which equals the number of opponents only if the groups run from
// 1 without gaps: groups 1, 2 and 5 give 5. An empty table gives 0.
int GameDataTable::GetArenaPartyLength() const {
    int highest = 0;
    for (auto& [id, hero] : tables->ArenaTwoHeroDatas) highest = std::max(highest, hero->group);
    return highest;
}

RECORD(CArenaDefine) {
    FIELDS(ArenaTerm, ArenaClass, UpPoint, StayPoint, ResetPoint, ResetPointPC, ArenaETime, ResetTime, ResetCash);
}
RECORD(CArenaReward) {
    FIELDS(ArenaClass, ArenaGradeRankMin, ArenaGradeRankMax, ArenaGradePercentMin, ArenaGradePercentMax);
    // The columns of the rewards have other names than the members, so each pair is tied by hand.
    // A renamed member needs no change in the table.
    to.field("ArenaReward0_Type", &Self::reward_0_type);
    to.field("ArenaReward0_Value0", &Self::reward_0_value_0);
    to.field("ArenaReward0_Value1", &Self::reward_0_value_1);
    to.field("ArenaReward1_Type", &Self::reward_1_type);
    to.field("ArenaReward1_Value0", &Self::reward_1_value_0);
    to.field("ArenaReward1_Value1", &Self::reward_1_value_1);
    to.field("ArenaReward2_Type", &Self::reward_2_type);
    to.field("ArenaReward2_Value0", &Self::reward_2_value_0);
    to.field("ArenaReward2_Value1", &Self::reward_2_value_1);
}
RECORD(CArenaVictoryReward) { FIELDS(grade, victories, score, honor); }
RECORD(CArenaTwoHeroData) {
    FIELDS(id, group, star, level, skillLevel1, skillLevel2, partySlot, itemNumber);
    // These two columns also differ in name from their members.
    to.field("HeroVnum", &Self::vnum);
    to.field("Leader", &Self::bleader);
}
RECORD(CArenaTwoItemData) {
    FIELDS(id, group, item_type, item_set, item_grade, itemStarRate, ItemLevel, item_MainStat, item_MainValue,
           item_OptStat1, item_OptValue1, item_OptStat2, item_OptValue2, item_OptStat3, item_OptValue3, item_OptStat4,
           item_OptValue4);
}

} // namespace game
