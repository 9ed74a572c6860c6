#pragma once

#include <array>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "client/data/CSVReader.h"
#include "client/data/GameDataTable.h"
#include "client/data/RecordReader.h"
#include "client/data/TableFaults.h"
#include "engine/base/Log.h"

// The data of GameDataTable, and functions for loading it. Only sources that load or check tables include this header.
namespace game {

// The stats that grow with the level, not yet rounded to whole numbers.
struct HeroGrowth {
    float atk = 0, def = 0, hp = 0;
};

// All tables in memory. Maps keep the order of the rows.
struct Tables {
    // Levels
    OrderedMap<int, Row<CUserExpData>> userExpData;

    // Story
    OrderedMap<std::string, Rows<CScenarioClipData>> scenarioClips;
    OrderedMap<int, Row<CScenarioHeroData>> scenarioHeroData;
    OrderedMap<std::string, Rows<TutorialData>> tutorialData;
    OrderedMap<int, Row<TalkBoxData>> HeroTalkBoxTable;
    OrderedMap<int, Row<CContentsOpenFlagData>> ContentsOpenFlagDatas;

    // Heroes. They are parsed when they are first needed, and then kept in heroDataDict.
    OrderedMap<int, int> hero_table_dict;                   // row in hero_table_csv by hero number
    OrderedMap<int, std::vector<int>> hero_table_kind_dict; // rows in hero_table_csv by CHeroData::Kind
    // Skill rows by hero number. Rows from 10000 on are in hero_leader_passive_csv: 10002 is row 2 of that table.
    OrderedMap<int, std::vector<int>> hero_skill_table_dict;
    Shared<CSVReader> hero_table_csv;
    Shared<CSVReader> hero_active_skill_csv;
    Shared<CSVReader> hero_leader_passive_csv;
    OrderedMap<int, Row<CHeroData>> heroDataDict;
    Rows<CHeroData> allHeroes; // all heroes in the order of the table; filled when they are first needed
    OrderedMap<int, std::vector<CHeroAwakeData>> hero_awake_data;
    OrderedMap<int, Row<CHeroAIData>> heroAIDataDict;
    OrderedMap<JOB_TYPE, Row<CHeroStateData>> heroStateDataDict;
    OrderedMap<int, Row<CHeroLevelStateData>> heroLevelStateDataDict;
    // Cached stats by hero number: [0] from BASE_1STAR_LEVEL down to level 1, [1] from BASE_1STAR_LEVEL up.
    OrderedMap<int, std::array<std::vector<HeroGrowth>, 2>> heroGrowth;
    OrderedMap<int, int> heroImmuneDict;

    // Levels, experience and prices of heroes
    OrderedMap<int, Row<SStarLevel>> starLevel;
    OrderedMap<int, std::vector<int>> heroMaxExpPerLevel;
    // Experience that a hero gives when he is consumed, by star rank and level. The ranks 0 and 7 stand for heroes
    // whose only use is to give experience.
    OrderedMap<int, OrderedMap<int, int>> heroFusionExp;
    OrderedMap<int, Row<HeroSellPrice>> heroSellPrice;
    OrderedMap<std::string, Row<CHeroTranscendenceData>> HeroTranscendenceDatas; // by hero number and step: "1100_2"
    OrderedMap<int, Rows<CHeroTranscendenceData>> heroTranscendenceFamilies; // by hero number / 10

    // Skills
    OrderedMap<int, Shared<CSkillContainer>> _skill_datas;
    OrderedMap<int, Row<SSkillLevelInfo>> heroMaxSkills;

    // Mixing
    OrderedMap<int, Row<CHeroMixData>> MixHeroDatas;
    OrderedMap<int, std::vector<int>> lookupMixDataByMaterial; // ids of the recipes that consume a hero, by hero number
    OrderedMap<int, Row<CSelectHeroData>> SelectHeroDatas;

    // Costumes
    OrderedMap<int, Row<CHeroCostumeData>> HeroCostumeDatas;

    // Items
    OrderedMap<std::string, Row<CItemBuildData>> itemBuildDatas;
    OrderedMap<std::string, Row<CItemInfos>> itemLevelInfos;
    OrderedMap<ITEM_STAT, Row<CItemStatInfo>> mainStatInfos;
    OrderedMap<ITEM_STAT, Row<CItemStatInfo>> optionStatInfos;
    OrderedMap<ITEM_SET, Row<CItemSetInfo>> itemSetInfos;
    OrderedMap<int, Row<CItemPerData>> itemPerDatas;
    OrderedMap<int, Row<HeroItemExchange>> heroItemExchange;

    // Runes
    OrderedMap<std::string, Row<CRuneBuildData>> runeBuildDatas;
    OrderedMap<std::string, Row<CRuneInfos>> runeLevelInfos;
    OrderedMap<RUNE_STAT, Row<CRuneStatInfo>> mainRuneStatInfos;
    OrderedMap<RUNE_STAT, Row<CRuneStatInfo>> optionRuneStatInfos;
    OrderedMap<int, Row<CRunePerData>> runePerDatas;

    // Grinders
    OrderedMap<int, Row<CGrinder>> GrinderDatas;
    OrderedMap<ITEM_STAT, Row<CGrinder_Stat>> GrinderStatInfos;
    OrderedMap<int, Row<CGrinderPerData>> GrinderPerDatas;

    // Drops
    OrderedMap<int, Rows<CWorldDropData>> worldDropDatas;

    // Waves and monsters. The tables stay text, and each look-up parses its rows.
    OrderedMap<std::string, std::string> wave_data_dict; // for example rows "12:13:14" for "DUNGEON_1_2_EASY"
    Shared<CSVReader> wave_data_csv;
    OrderedMap<int, int> mob_dict_for_no; // row in mobdata_csv by monster group
    Shared<CSVReader> mobdata_csv;

    // Stages
    OrderedMap<std::string, Row<WorldDungeonRewardData>> worldDungeonInfo; // by stage, for example "DUNGEON_1_2_EASY"
    OrderedMap<std::string, int> _cached_stage_count;

    // Chapters
    OrderedMap<int, std::vector<int>> chapterInfos; // acts by chapter
    OrderedMap<int, DUNGEON_DIFFICULTY> chapterLastDifficultInfos;
    OrderedMap<std::string, Row<CChapterRewardData>> chapterRewardDatas;

    // Arena
    OrderedMap<ARENA_TIER, Row<CArenaDefine>> arenaDefinesDict;
    OrderedMap<ARENA_TIER, Rows<CArenaReward>> arenaRewardsDict;
    OrderedMap<ARENA_TIER, Rows<CArenaVictoryReward>> arenaVictoryRewardsDict;
    OrderedMap<int, Row<CArenaTwoHeroData>> ArenaTwoHeroDatas;
    OrderedMap<int, Row<CArenaTwoItemData>> ArenaTwoItemDatas;

    // Guild
    OrderedMap<std::string, Row<CGuildAttendReward>> GuildCheckRewardDatas;
    OrderedMap<int, Row<CGuildContributionBuff>> GuildContributionBuffDictDatas;
    Rows<CGuildContributionRankReward> GuildContributionRankRewardDatas;
    Rows<CGuildContributionReward> GuildContributionRewardDatas;
    OrderedMap<int, Row<CGuildEXPData>> GuildEXPDatas;
    OrderedMap<int, Row<CGuildMarkData>> GuildMarkDatas;
    OrderedMap<int, Row<CGuildRaidReward>> GuildRaidRewardDatas;
    Rows<CGuildWarReward> GuildWarRewardDatas;

    // Shop
    Rows<CProductData> productDatas;
    OrderedMap<PRODUCT_TYPE, Rows<CShopGachaData>> shopGachaDatas;
    Rows<SlotsData> SlotsDatas;
    OrderedMap<int, Row<CShopCostumeData>> ShopCostumeDatas;
    OrderedMap<int, Row<CSoulStoneProductData>> SoulStoneProductTable;

    // Quests, attendance and other rewards
    OrderedMap<int, Row<CQuestData>> questDatas;
    OrderedMap<int, OrderedMap<int, Row<CAttendanceInfoProto>>> attendanceData; // by book_id, then by progression
    OrderedMap<PRODUCT_TYPE, Rows<CAttendancePackageData>> attendancePackageDatas;
    OrderedMap<int, Row<CMaxLevelRewardData>> maxLevelRewardDatas;
    Rows<MileageData> MileageDatas;
    OrderedMap<int, Row<CKaKaoInvitableReward>> invitableReward;
    OrderedMap<int, Row<CWorldBossReward>> WorldBossRewardDatas;
};

// ---- Helpers of the loaders ----

void announceLoad(const char* loader); // logs which loader runs: announceLoad(__func__)

// Returns the table with this asset name, or null if it is missing or has no lines. While the tables are being checked,
// it returns an empty table instead of null.
Shared<CSVReader> findTable(const std::string& asset);
// Returns the table with this asset name, or throws an error if it is missing. `error` replaces the usual message.
Shared<CSVReader> needTable(const std::string& asset, const std::string& error = {});

// These functions return the lowest and the highest rank with a weight above 0, or 0 if there is none. The first weight
// is for rank 1.
int lowestChance(const std::vector<int>& weights);
int highestChance(const std::vector<int>& weights);

template <class Key, class T>
Rows<T> rowsOf(const OrderedMap<Key, Row<T>>& map) {
    Rows<T> rows;
    rows.reserve(map.size());
    for (auto& [key, row] : map) rows.push_back(row);
    return rows;
}

// Adds a row. If its key is taken, the first row stays, and `duplicate` is logged with the key, for example
// "[Initialize_X] Duplicate key (X id:{0})".
template <class Key, class T>
void addFirst(OrderedMap<Key, Row<T>>& map, const Key& key, Shared<T> row, const char* duplicate) {
    if (map.contains(key)) log::warning(duplicate, key);
    else map.add(key, std::move(row));
}

// Calls `read`. An error passes on to the caller, except while the tables are checked: see TableFaults.
template <class F>
void readRow(const CSVReader& table, int row, F read) {
    if (auto* faults = TableFaults::current()) faults->readRow(table, row, read);
    else read();
}

template <class F>
void eachRow(const CSVReader& table, F read) {
    for (int row = 0; row < table.ROWS(); row++) readRow(table, row, [&] { read(row); });
}

// Calls `read` for each row, and continues with the next row if `read` throws a FormatError.
template <class F>
void eachSoundRow(const CSVReader& table, F read) {
    eachRow(table, [&](int row) {
        try {
            read(row);
        } catch (const FormatError& error) {
            if (TableFaults::current()) throw;
            log::error("{0} (row:{1})", error.what(), row);
        }
    });
}

// Reads each row into a new record (see RecordReader) and calls `take` with it, and with the number of the row if
// `take` has a second parameter.
template <class T, class F>
void eachRecord(const CSVReader& table, F take) {
    const RecordReader reader(table, *registered<T>);
    eachSoundRow(table, [&](int row) {
        auto record = make<T>();
        reader.read(row, record.get());
        if constexpr (std::is_invocable_v<F, Shared<T>, int>) take(record, row);
        else take(record);
    });
}

} // namespace game
