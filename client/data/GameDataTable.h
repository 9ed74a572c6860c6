#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace engine {
class DateTime;
template <class T>
class Task;
} // namespace engine

namespace game {

class CSVReader;
struct CArenaDefine;
struct CArenaReward;
struct CArenaTwoHeroData;
struct CArenaTwoItemData;
struct CArenaVictoryReward;
struct CAttendanceInfoProto;
struct CAttendancePackageData;
struct CChapterRewardData;
struct CContentsOpenFlagData;
struct CGrinder;
struct CGrinderPerData;
struct CGrinder_Stat;
struct CGuildAttendReward;
struct CGuildContributionBuff;
struct CGuildContributionRankReward;
struct CGuildContributionReward;
struct CGuildEXPData;
struct CGuildMarkData;
struct CGuildRaidReward;
struct CGuildWarReward;
struct CHeroAIData;
struct CHeroAwakeData;
struct CHeroCostumeData;
struct CHeroData;
struct CHeroLevelData;
struct CHeroLevelStateData;
struct CHeroMixData;
struct CHeroMixMaterial;
struct CHeroSkillLevelData;
struct CHeroStateData;
struct CHeroTranscendenceData;
struct CItemBuildData;
struct CItemInfos;
struct CItemPerData;
struct CItemSetInfo;
struct CItemStatInfo;
struct CKaKaoInvitableReward;
struct CMaxLevelRewardData;
struct CProductData;
struct CQuestData;
struct CRuneBuildData;
struct CRuneInfos;
struct CRunePerData;
struct CRuneStatInfo;
struct CScenarioClipData;
struct CScenarioHeroData;
struct CSelectHeroData;
struct CShopCostumeData;
struct CShopGachaData;
struct CSkillContainer;
struct CSkillDesc;
struct CSoulStoneProductData;
struct CUserExpData;
struct CWorldBossReward;
struct CWorldDropData;
struct CWorldDropInfo;
struct HeroItemExchange;
struct HeroSellPrice;
struct MileageData;
struct SMonsterInfo;
struct SSkillLevelInfo;
struct SStarLevel;
struct SWaveInfo;
struct SlotsData;
struct Tables;
struct TalkBoxData;
struct TutorialData;
struct WorldDungeonRewardData;

class CharacterInformation;
class GrinderInformation;
class NewItemInformation;
class Party;
class RuneInformation;
struct CharacterStatInfo;
struct CostumeInformation;

// The static data of the game. The title screen loads it once; then every feature reads it through these look-ups.
//
// - A Row is read-only. A look-up returns nullptr when the table has no such row, unless its comment says otherwise.
// - A list holds rows in the order of the table and may be empty.
// - Look-ups of monsters, waves and battle stats return new objects, which the caller may change.
//
// Each heading below is also the name of a source file: Heroes.cpp contains the functions under "Heroes", and Heroes.h
// the records that they return. Functions that also need the player's data are in client/model/PlayerTables.cpp.
class GameDataTable {
public:
    static GameDataTable& Instance();
    static void Reset(); // removes all loaded tables; for tests

    // Loads all tables in 13 steps, one per frame, and reports the progress after each step: from 0.01 to 1.
    Task<void> InitializeAllAsync(std::function<void(float)> progress);
    void InitializeAll();

    // Loads the text of a table by its asset name. Tests can replace this function.
    static std::function<std::optional<std::string>(const std::string& name)> LoadGameData;

    bool bInitialized = false; // all tables have been loaded
    static bool IsBuildDictionaries() { return true; }
    // Gets the text of a table that the server has sent. Returns false if the server has not sent this table.
    bool GetDataTableFromServer(const std::string& csvName, std::string& result) const;

    // ---- Levels: player levels ----

    void Initialize_UserExpData();

    Row<CUserExpData> GetUserExpData(int Level) const; // throws for an unknown level
    Rows<CUserExpData> GetUserExpDataArr() const; // the lowest level first
    int GetUserMaxLevel() const;
    static int CompaerForLevel(const CUserExpData& a, const CUserExpData& b); // sorts the highest level first

    // ---- Story: story clips, guest heroes, tutorial, speech bubbles, notices about unlocked features ----

    void Initialize_Scenario();
    void Initialize_UsableNPCData();
    void Initialize_Tutorial();
    void Initialize_HeroTalkBoxTable();
    void Initialize_ContentsOpenFlageTable();

    Rows<CScenarioClipData> GetScenario(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int Act, int Stage,
                                        SCENE_TYPE scene_type) const;
    bool HasScenario(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int Act, int Stage, SCENE_TYPE scene_type) const;
    Row<CScenarioHeroData> GetScenarioHeroData(WORLD_TYPE world, int act, int stage,
                                               DUNGEON_DIFFICULTY difficulty) const;
    Row<CScenarioHeroData> GetScenarioHeroDataForID(int id) const;
    const OrderedMap<std::string, Rows<TutorialData>>& GetTutorialData() const; // by TutorialData::Condition
    std::string GetHeroTalkBoxMsg(int HeroVnum) const; // in the player's language
    Rows<CContentsOpenFlagData> GetContentsOpenFlagDatas(OPEN_FLAG flag) const;

    // ---- RewardIcons: icon and amount of a reward. Both functions throw if a value must be a number but is not ----

    std::string GetRewardIconPath(REWARD_TYPE reward_type, const std::string& reward_value_0,
                                  const std::string& reward_value_1, bool bMail) const;
    int GetRewardAmount(REWARD_TYPE reward_type, const std::string& reward_value_0,
                        const std::string& reward_value_1) const;

    // ---- Heroes: definitions of heroes and monsters ----

    void Initialize_HeroDataTable();

    Row<CHeroData> GetHeroInfo(int vnum) const;
    Rows<CHeroData> GetHeroInfos() const;
    Row<CHeroData> GetOriginalHero(int vnum) const; // the base form of the hero
    Rows<CHeroData> GetSelectHeroAwakeInfos(int vnum) const; // all forms of the hero, the base form first
    Row<CHeroData> GetFindTransHero(int vnum) const; // the transcended form; null: the hero has none
    // Returns the last table row with this CHeroData::Kind, or an empty hero for an unknown kind.
    Row<CHeroData> GetHeroKindInfo(int kind) const;
    std::vector<CHeroAwakeData> GetAwakeFormular(int baseHeroVnum) const;
    Row<CHeroAIData> GetAI(int id) const;
    int GetHeroImmune(int vnum) const; // bits of ImmuneType

    // ---- KnownRecords: whether the tables have rows for what the server sends. True until the tables are loaded ----

    bool Knows(const CharacterInformation& hero) const;
    bool Knows(const CostumeInformation& costume) const;
    bool Knows(const NewItemInformation& item) const;
    bool Knows(const RuneInformation& rune) const;
    bool Knows(const GrinderInformation& stone) const;

    // ---- Growth: levels, experience and prices of heroes ----

    void Initialize_StarLevel();
    void Initialize_HeroExpTable();
    void Initialize_HeroFusionExpTable();
    void Initialize_HeroSellPrice();
    void Initialize_HeroTranscendenceDataTable();

    // A hero's level starts again at 1 in each star rank. His real level does not: level 1 of rank 2 is the real level
    // 16. GetMinLevel and GetMaxLevel return real levels. An unknown rank throws an error.
    int GetMinLevel(int star) const;
    int GetMaxLevel(int star) const;
    int GetStar(int level) const;
    int ConvertLevelToRealLevel(int star, int level) const;
    void ConvertRealLevelToStarLevel(int realLevel, int& star, int& level) const;
    int GetStarMaxLevel(int star, int transcendence) const;
    int GetMaxExp(int star, int level) const; // experience to the next level
    // Returns the level that a hero reaches with `exp` more experience. `remain_exp` receives the rest, or 0 at the
    // highest level.
    int GetNextLevel(int star, int level, int exp, int& remain_exp) const;
    int GetFusionCost(int star) const;
    int GetPromoteCost(int star) const;
    int GetFusionExp(int star, int level) const; // experience that a material hero gives; throws for an unknown level
    int GetSellPrice(int star, int awake) const;
    Rows<CHeroTranscendenceData> GetHeroTranscendenceAllDatas() const;
    // These two return the transcendence steps of a hero, which all his forms share. The second leaves out the steps
    // above `transcendence`.
    Rows<CHeroTranscendenceData> GetHeroTranscendence(int vnum) const;
    Rows<CHeroTranscendenceData> GetHeroTranscendenceDatas(int vnum, int transcendence) const;
    // Returns a row of zeros for an unknown step.
    Row<CHeroTranscendenceData> GetHeroTranscendenceData(int vnum, int transcendence) const;

    // ---- Skills: texts and levels ----

    using CSkillDesc = game::CSkillDesc;
    using CSkillContainer = game::CSkillContainer;

    void Initialize_SkillData();
    void Initialize_HeroSkillSlotTable();

    Row<CSkillContainer> GetSkills(int no) const;
    Row<CSkillDesc> GetLeaderSkill(int no) const;
    Row<CSkillDesc> GetPassiveSkill(int no) const;
    Rows<CSkillDesc> GetActiveSkill(int no) const;
    // Fills `data` with the parameters of a skill at this level. Returns false if there is no such level.
    bool GetSkillLevelData(CHeroSkillLevelData& data, int Vnum, int Slot, int Level) const;
    int GetSkillLevelMax(int Vnum, int Slot) const;
    Row<SSkillLevelInfo> GetSkillSlotInfo(int vnum) const;

    // ---- Mixing: recipes that turn heroes into a new one, and heroes that a player may choose ----

    void Initialize_MixHeroDataTable();
    void Initialize_SelectHeroDataTable();

    Rows<CHeroMixData> GetHeroMixDatas() const;
    // These three return an empty recipe if none matches.
    Row<CHeroMixData> GetHeroMixData(int id) const;
    Row<CHeroMixData> GetHeroMixData(const std::string& mixVnum, int star, int level) const;
    Row<CHeroMixData> GetSpecialMixData() const;
    std::vector<CHeroMixMaterial> GetHeroMixMaterialDatas(const std::string& mixVnum, int star, int level) const;
    bool FindHeroMixDataByMaterial(int mtlVnum, Rows<CHeroMixData>& outData) const;
    Rows<CSelectHeroData> GetSelectHeroData(int star_rate) const;
    Rows<CSelectHeroData> GetSelectHeroData_Job(int star_rate, JOB_TYPE jobType) const; // jobType None: all jobs

    // ---- Costumes ----

    void Initialize_HeroCostumeDataTable();

    Rows<CHeroCostumeData> GetHeroCostumeAllData() const;
    Row<CHeroCostumeData> GetHeroCostumeData(int id) const;
    Rows<CHeroCostumeData> GetHeroCostumeDatas(PROPERTY_TYPE prop, const std::string& name) const;

    // ---- HeroStats: battle stats ----

    CHeroLevelData GetHeroLevelData(int vnum, int real_level) const; // throws for an unknown hero
    static float CalcStat(float original_stat, float level_state, float job_state);
    static int CalcStatResult(float stat);
    // Returns the battle stats of a hero or monster, or null for an unknown number. If `star` is 0, `level` includes
    // the levels of all lower star ranks.
    Shared<CharacterStatInfo> GetCharacterInfo(int star, int no, int level, bool bBossMob) const;
    Shared<CharacterStatInfo> GetCharacterInfoFromSlotID(int64_t slotId) const; // slotId: the id of an owned hero

    // ---- Items ----

    void Initialize_ItemDatas();
    void Initialize_ItemPerData();
    void Initialize_HeroItemExchange();

    Row<CItemBuildData> GetItemBuildData(ITEM_GRADE grade, int Level) const; // throws if the row is missing
    Row<CItemInfos> GetItemLevelInfo(int Level, int StarRate, ITEM_GRADE Grade) const; // throws if the row is missing
    int GetItemMaxExp(int Level, int StarRate, ITEM_GRADE Grade) const; // throws if the table lacks this level
    Row<CItemStatInfo> GetItemStatInfo(ITEM_STAT itemStat, bool bOption) const; // throws for an unknown stat
    std::vector<ITEM_STAT> GetAvailableItemStatInfo(ITEM_TYPE itemType, bool bOption) const;
    // These two return the value of a stat at this star rank and level, and throw for an unknown stat or rank.
    float GetItemValue(ITEM_STAT itemStat, int StarRate, int Level, bool bOption) const;
    std::string GetItemValueString(ITEM_STAT itemStat, int StarRate, int Level, bool bOption) const;
    // Returns a value with a percent sign if its stat needs one: "12%" or "12". Throws for an unknown stat.
    std::string GetItemValueString2(ITEM_STAT itemStat, int value, bool bOption) const;
    Row<CItemSetInfo> GetItemSetInfo(ITEM_SET setType) const; // throws for an unknown set
    // Returns one row for each complete set.
    Rows<CItemSetInfo> GetItemSetCompletes(const std::vector<ITEM_SET>& itemSets) const;
    Row<CItemPerData> GetItemPerData(int id) const; // throws for an unknown id
    Rows<CItemPerData> GetItemPerDatas() const;
    int GetItemExchangePay(int star) const;
    int GetItemExchangeLockPay(int star) const;

    // ---- Runes ----

    void Initialize_RuneDatas();
    void Initialize_RunePerData();

    Row<CRuneBuildData> GetRuneBuildData(RUNE_GRADE grade, int level) const; // throws if the row is missing
    Row<CRuneInfos> GetRuneLevelInfo(RUNE_GRADE grade, int level) const; // throws if the row is missing
    int GetRuneMaxExp(RUNE_GRADE grade, int level) const; // throws if the table lacks this level
    Row<CRuneStatInfo> GetRuneStatInfo(RUNE_STAT runeStat, bool bOption) const; // throws for an unknown stat
    std::vector<RUNE_STAT> GetAvailableRuneStatInfo(RUNE_TYPE itemType, bool bOption) const;
    // Returns a value with a percent sign if its stat needs one: "12%" or "12". Throws for an unknown stat.
    std::string GetRuneValueString(RUNE_STAT runeStat, int value, bool bOption) const;
    Row<CRunePerData> GetRunePerData(int id) const; // throws for an unknown id
    Rows<CRunePerData> GetRunePerDatas() const;

    // ---- Grinders ----

    void Initialize_GrinderDatataTable();
    void Initialize_GrinderStatusTaTable();
    void Initialize_GrinderPerData();

    Row<CGrinder> GetGrinderInfo_Id(int id) const;
    Row<CGrinder> GetGrinderInfo_Typer(ITEM_SET setType, ITEM_GRADE grade) const;
    Rows<CGrinder> GetGrinderDatas() const;
    Row<CGrinder_Stat> GetGrinderStatInfo_type(ITEM_STAT type) const;
    int GetGrindingValue(ITEM_STAT ItemStat, ITEM_GRADE GrinderGrade) const; // a random value of the grade's range
    std::optional<std::string> GetGrinderIconPath(int id) const; // id 0: the icon for a random grinder
    std::optional<std::string> GrinderName_Id(int id) const; // in the player's language
    Row<CGrinderPerData> GetGrinderPerData(int id) const; // throws for an unknown id

    // ---- Drops: possible drops of stages ----

    void Initialize_WorldDropDatas();

    Rows<CWorldDropData> GetDropList(int id) const; // `id`: the drop group; throws if it is unknown
    CWorldDropInfo BuildDropData(WORLD_TYPE world_type, int act, DUNGEON_DIFFICULTY difficulty) const;

    // ---- Waves ----

    void Initialize_WaveDataTable();

    static std::string GetStageKeyForDict(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult);
    static std::string GetStageID(WORLD_TYPE world, int Act, int Stage, int Zone, DUNGEON_DIFFICULTY difficulty);
    std::vector<int> ParseWaveRows(const std::string& key) const;
    std::vector<Shared<SWaveInfo>> ParseStageWaves(const std::string& key) const;
    std::vector<Shared<SWaveInfo>> ParseStageWaves(WORLD_TYPE world, int act, int stage,
                                                   DUNGEON_DIFFICULTY difficult) const;
    std::vector<Shared<SWaveInfo>> GetStageData(WORLD_TYPE inWorld, int inAct, int inStage,
                                                DUNGEON_DIFFICULTY inDifficulty) const;
    std::vector<Shared<SWaveInfo>> GetWaveData(WORLD_TYPE world, int Act, int Stage, int Zone,
                                               DUNGEON_DIFFICULTY difficulty) const;
    int GetZoneCount(WORLD_TYPE inWorld, int inAct, int inStage, DUNGEON_DIFFICULTY inDifficulty) const;
    std::string GetStageName(WORLD_TYPE world, int inAct, int stage,
                             DUNGEON_DIFFICULTY difficulty) const; // a localisation key
    std::optional<std::string> GetSceneName(WORLD_TYPE world, int inAct, int stage,
                                            DUNGEON_DIFFICULTY difficulty) const;

    std::vector<Shared<SMonsterInfo>> GetMonsterInfosForStage(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int Act,
                                                              int Stage) const;

    // ---- Monsters ----

    void Initialize_MobDataTable();

    std::vector<Shared<SMonsterInfo>> GetMonsterInfos(int id) const; // `id`: the monster group; throws if it is unknown
    static std::vector<Shared<SMonsterInfo>> ParseMonsterInfo(const CSVReader& reader, int row);
    // Returns null if `no` is 0, or if `skills` or `abilities` cannot be read.
    static Shared<SMonsterInfo> GetStringToMonsterInfo(int no, int level, MonsterType monsterType,
                                                       const std::string& skills, const std::string& abilities,
                                                       float direction, bool bKeyMob, float scale, int ai, int place);
    void LoadPrefabs(const std::vector<Shared<SMonsterInfo>>& monsters) const; // sets statInfo of the monsters

    // ---- Stages ----

    void Initialize_WorldDungeonInfoTable();

    // The next three functions return a stage with act 0 if there is no such stage.
    WorldDungeonRewardData GetStageRewardInfo(WORLD_TYPE world, int act, int stage,
                                              DUNGEON_DIFFICULTY difficulty) const;
    WorldDungeonRewardData GetWorldDungeonInfo(WORLD_TYPE world, int act, int stage,
                                               DUNGEON_DIFFICULTY difficulty) const;
    WorldDungeonRewardData GetWorldDungeonInfo(int id) const;
    std::vector<WorldDungeonRewardData> GetAllDungeonInfo() const; // sorted by world, difficulty, act and stage
    std::vector<WorldDungeonRewardData> GetDungeonInfos(WORLD_TYPE world) const;
    int GetStageCount(WORLD_TYPE inWorld, int inAct, DUNGEON_DIFFICULTY inDifficulty) const;
    // Returns the id of the stage that has to be won before this one; 0: none.
    int GetStageOpendKey(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const;
    int GetDungeonRetake(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const;
    int GetLimited_UserLevel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const;
    // If `stage` is 0, returns the last stage of the previous act; if `stage` is 9, the first stage of the next act.
    // Returns nothing for the stages 1 to 8.
    std::optional<WorldDungeonRewardData> GetDungeonMinMaxStageData(WORLD_TYPE type, int act, int stage,
                                                                    DUNGEON_DIFFICULTY difficulty) const;

    // Returns when the stages of a world close again: the minimum date if they are closed now, the maximum date for
    // worlds that never close.
    DateTime GetDungeonCloseDate(WORLD_TYPE world) const;

    // ---- Chapters: acts and missions of the story ----

    void Initialize_ChapterInfo();
    void Initialize_ChapterRewardTable();

    int GetChapterFromAct(int act) const; // throws for an unknown act
    int GetStartActFromChapter(int chapter) const; // throws for an unknown chapter
    int GetEndActFromChapter(int chapter) const; // throws for an unknown chapter
    DUNGEON_DIFFICULTY GetLastDifficultFromChapter(int chapter) const; // throws for an unknown chapter
    int GetLastHellDifficultChapter() const; // 0: no chapter has the difficulty HELL
    int GetLastHellDifficultAct() const;
    int GetLastChapter() const;
    Rows<CChapterRewardData> GetAllChapterRewardData() const;
    Row<CChapterRewardData> GetChapterRewardData(int id) const;
    Row<CChapterRewardData> GetChapterRewardDataForAct(DUNGEON_DIFFICULTY difficulty, int act, int county) const;

    // ---- Arena ----

    void Initialize_ArenaDefine();
    void Initialize_ArenaRewards();
    void Initialize_ArenaVictoryRewards();
    // InitializeAll does not load these two tables: the second arena loads them when the player first enters it.
    void Initialize_ArenaTwoHeroDataTable();
    void Initialize_ArenaTwoItemDataTable();

    Row<CArenaDefine> GetArenaInfo(ARENA_TIER tier) const;
    Rows<CArenaReward> GetArenaRewards(ARENA_TIER tier) const;
    Row<CArenaReward> GetCurrentArenaReward(ARENA_TIER tier, int64_t rank, float rank_rate) const;
    bool IsInRank(ARENA_TIER tier, int64_t rank) const;
    Row<CArenaVictoryReward> GetArenaVictoryReward(ARENA_TIER tier, int victories) const;
    Rows<CArenaTwoHeroData> GetAllArenaHeroDatas() const;
    Rows<CArenaTwoHeroData> GetArenaHeroDatas(int group) const;
    Rows<CArenaTwoItemData> GetArenaItemDatas(int group) const;
    static Shared<NewItemInformation> CreateItemNew(const CArenaTwoItemData& itemData);
    OrderedMap<int64_t, Shared<CharacterInformation>> GetArenaHeroInfo(int group) const;
    Shared<Party> GetArenaPartyInfo(int value) const;
    int GetArenaPartyLength() const; // number of opponents in the tables of the second arena

    // ---- Guild ----

    void Initialize_GuildCheckRewardTable();
    void Initialize_GuildContributionBuffTable();
    void Initialize_GuildContributionRankRewardTable();
    void Initialize_GuildContributionRewardTable();
    void Initialize_GuildEXPTable();
    void Initialize_GuildMarkTable();
    void Initialize_GuildRaidRewardTable();
    void Initialize_GuildWarRewardTable();

    Rows<CGuildAttendReward> GetGuildAttendRewardData(int guildLevel) const;
    Row<CGuildContributionBuff> GetGuildContributionBuffData(int buffClassId) const;
    Rows<CGuildContributionRankReward> GetGuildContributionRankRewardDatas() const;
    // `rank_rate` is the guild's place in percent: 0 for the first guild, 100 for the last.
    Row<CGuildContributionRankReward> GetCurrentContributionRankReward(int rank, int rank_rate) const;
    Rows<CGuildContributionReward> GetGuildContributionRewardDatas() const;
    Row<CGuildContributionReward> GetCurrentContributionReward(int contribution) const;
    Row<CGuildEXPData> GetGuildEXPData(int guildLevel) const; // a row of zeros for an unknown level
    Rows<CGuildEXPData> GetGuildExpDatas() const;
    Rows<CGuildMarkData> GetGuildMarkDatas() const;
    Row<CGuildMarkData> GetGuildMarkData(int emblem) const; // an empty row for an unknown emblem
    Rows<CGuildRaidReward> GetGuildRaidRewardInfos() const;
    Rows<CGuildRaidReward> GetGuildRaidRewardGrade(GUILD_RAID_GRADE grade) const;
    Rows<CGuildWarReward> GetGuildWarRankRewardDatas() const;
    Rows<CGuildWarReward> GetGuildWarRewards(GuildWarRewardType type) const;
    Row<CGuildWarReward> GetCurrentWarRankReward(GuildWarRewardType type, int rank, int rank_rate) const;

    // ---- Shop ----

    void Initialize_ProductDataTable();
    void Initialize_ShopGachaDataTable();
    void Initialize_SlotsDataTable();
    void Initialize_ShopCostumeDataTable();
    void Initialize_SoulStoneProductDatas();

    Rows<CProductData> GetProductDatas(SHOP_TYPE shopType) const;
    Rows<CProductData> FindProductByProductType(PRODUCT_TYPE type) const;
    Rows<CShopGachaData> GetShopGachaDatas(PRODUCT_TYPE productType) const;
    Row<SlotsData> GetSlotDatas(SLOT_TYPE slotType, int OpenCnt) const;
    Rows<CShopCostumeData> GetShopCostumeAllDatas() const;
    Rows<CShopCostumeData> GetShopCostumeDatas() const; // on sale now, one per hero
    Rows<CShopCostumeData> GetShopCostumeDatas_Type(const std::string& key) const; // on sale now, with this icon name
    Row<CShopCostumeData> GetShopCostumeIconName_Sort(int SortType) const;
    Row<CShopCostumeData> GetShopCostumeData(int id) const; // an empty offer for an unknown id
    std::optional<std::string> GetShopCostumeIconName(int id) const;
    Rows<CShopCostumeData> GetHeroVnumCostum(int vnum) const; // all offers for this hero, whether on sale or not
    bool IsSellTime(const Row<CShopCostumeData>& data) const;
    bool IsSellTime(int Id) const;
    Row<CSoulStoneProductData> GetSoulStoneProductData(int grade) const;

    // ---- Quests: quests, attendance, and rewards outside the shop and the guild ----

    void Initialize_QuestDataTable();
    void Initialize_AttendanceInfo();
    void Initialize_AttendancePackageDataTable();
    void Initialize_MaxLevelRewardDataTable();
    void Initialize_MileageDatataTable();
    void Initialize_KaKaoInvitableRewardTable();
    void Initialize_WorldBossRewardTable();

    Row<CAttendanceInfoProto> GetAttendanceProto(int book_id, int progression) const;
    Rows<CAttendanceInfoProto> GetAttendanceProtos(int book_id) const; // sorted by day
    Rows<CAttendancePackageData> GetAttendancePackageDatas(PRODUCT_TYPE productType) const; // sorted by day
    Rows<CQuestData> GetQuestDatas() const;
    Row<CQuestData> GetQuestData(int id) const;
    static std::vector<int> Convert_ids(const std::string& ids); // "101/102" becomes {101, 102}; throws if unreadable
    int GetMaxLevelReward(int star) const;
    int GetMaxLevelTotalReward(const std::vector<Shared<CharacterInformation>>& charInfo) const;
    Rows<MileageData> GetMileageDataReward(REWARD_GRADE grade) const;
    int GetMileageGradeCost(REWARD_GRADE grade) const;
    Rows<CWorldBossReward> GetWorldBossRewardArr() const;

private:
    GameDataTable();
    ~GameDataTable();

    std::unique_ptr<Tables> tables;
};

} // namespace game
