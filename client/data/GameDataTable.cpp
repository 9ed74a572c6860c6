/*
 * Owns the single store of game data and fills it from CSV tables. Both ways of loading start with
 * new Tables and run the same list of loaders in order; one blocks until the end, the other
 * reports progress and waits for a frame after each step. The loaders get their tables through the
 * helpers at the end, which read the text through a replaceable function and either fail on a
 * missing table or note it and go on.
 */
#include "client/data/GameDataTable.h"

#include <algorithm>

#include "client/data/Heroes.h"
#include "client/data/Tables.h"
#include "engine/core/Task.h"
#include "engine/store/Content.h"

namespace game {

// Takes a bare table name: HeroCostumeData is read from tables/HeroCostumeData.csv. A replacement
// must return an empty optional for a missing table, since findTable relies on it.
std::function<std::optional<std::string>(const std::string& name)> GameDataTable::LoadGameData =
    [](const std::string& name) { return content::read("tables/" + name + ".csv"); };

// ---- Store ----

static GameDataTable* instance = nullptr;

GameDataTable::GameDataTable() : tables(std::make_unique<Tables>()) {}
// Defined here because unique_ptr needs the complete type Tables to delete it, and Tables.h is
// included above.
GameDataTable::~GameDataTable() = default;

GameDataTable& GameDataTable::Instance() {
    // The first call creates a store with empty Tables; the data comes only with one of the
    // InitializeAll methods.
    if (!instance) instance = new GameDataTable();
    return *instance;
}

// References from Instance() are invalid after this. The next call of Instance() creates a new
// store that has to be loaded again.
void GameDataTable::Reset() {
    delete instance;
    instance = nullptr;
}

// ---- Loading ----

namespace {

struct LoadStep {
    float progress; // reported after the step
    std::vector<void (GameDataTable::*)()> loaders;
};

using T = GameDataTable;
// Both ways of loading use this list, so a new loader has to be added here to run. The progress
// values are fixed by hand and must rise to 1; they are not computed from the number of loaders.
const LoadStep loadSteps[] = {
    {0.01f, {&T::Initialize_UserExpData}},
    {0.05f,
     {&T::Initialize_HeroDataTable, &T::Initialize_SkillData, &T::Initialize_HeroExpTable, &T::Initialize_StarLevel,
      &T::Initialize_HeroFusionExpTable, &T::Initialize_HeroSkillSlotTable, &T::Initialize_UsableNPCData}},
    {0.08f, {&T::Initialize_ItemDatas, &T::Initialize_ItemPerData, &T::Initialize_HeroItemExchange}},
    {0.1f, {&T::Initialize_RuneDatas, &T::Initialize_RunePerData}},
    {0.2f, {&T::Initialize_WaveDataTable}},
    {0.3f, {&T::Initialize_MobDataTable}},
    {0.4f, {&T::Initialize_WorldDungeonInfoTable, &T::Initialize_WorldDropDatas}},
    {0.5f,
     {&T::Initialize_ArenaDefine, &T::Initialize_ArenaRewards, &T::Initialize_ArenaVictoryRewards,
      &T::Initialize_Scenario, &T::Initialize_QuestDataTable, &T::Initialize_ChapterRewardTable,
      &T::Initialize_ProductDataTable, &T::Initialize_ShopGachaDataTable, &T::Initialize_AttendancePackageDataTable,
      &T::Initialize_SlotsDataTable}},
    {0.6f,
     {&T::Initialize_HeroTalkBoxTable, &T::Initialize_Tutorial, &T::Initialize_MaxLevelRewardDataTable,
      &T::Initialize_KaKaoInvitableRewardTable, &T::Initialize_ChapterInfo, &T::Initialize_AttendanceInfo,
      &T::Initialize_SelectHeroDataTable, &T::Initialize_MixHeroDataTable, &T::Initialize_HeroSellPrice}},
    {0.7f,
     {&T::Initialize_GuildCheckRewardTable, &T::Initialize_GuildContributionBuffTable,
      &T::Initialize_GuildContributionRankRewardTable}},
    {0.8f,
     {&T::Initialize_GuildContributionRewardTable, &T::Initialize_GuildEXPTable, &T::Initialize_GuildMarkTable,
      &T::Initialize_GuildRaidRewardTable, &T::Initialize_MileageDatataTable}},
    {0.9f,
     {&T::Initialize_HeroTranscendenceDataTable, &T::Initialize_HeroCostumeDataTable,
      &T::Initialize_ShopCostumeDataTable, &T::Initialize_GuildWarRewardTable}},
    {1,
     {&T::Initialize_GrinderDatataTable, &T::Initialize_GrinderStatusTaTable, &T::Initialize_GrinderPerData,
      &T::Initialize_WorldBossRewardTable, &T::Initialize_SoulStoneProductDatas,
      &T::Initialize_ContentsOpenFlageTable}},
};

} // namespace

// The callback is taken by value, so the coroutine keeps its own copy while it is suspended. It
// also keeps using this object, so Reset must not be called before the task ends.
Task<void> GameDataTable::InitializeAllAsync(std::function<void(float)> progress) {
    log::info("GDT::InitializeAllAsync");
    // Loading again must start empty, because some loaders append: the drop groups would otherwise
    // contain each row twice.
    tables = std::make_unique<Tables>();
    for (auto& step : loadSteps) {
        for (auto loader : step.loaders) (this->*loader)();
        progress(step.progress);
        // Gives control back between the steps, so the game can draw the new progress. A single
        // step still runs without a pause.
        co_await nextFrame();
    }
    // Reached only after all loaders have returned; an exception from a loader skips it.
    bInitialized = true;
    log::info("GDT::InitializeAllAsync Done");
}

// Does the same work in one go, without progress or pauses, for callers that can wait.
void GameDataTable::InitializeAll() {
    log::info("GDT::InitializeAll");
    tables = std::make_unique<Tables>();
    for (auto& step : loadSteps)
        for (auto loader : step.loaders) (this->*loader)();
    bInitialized = true;
    log::info("GDT::InitializeAll Done");
}

// ---- Helpers of the loaders ----

void announceLoad(const char* loader) { log::warning("[{0}] Load csv file", loader); }

// A missing table normally gives null. While a TableFaults is current, its name is noted and an
// empty reader returned instead, so that loading continues and can find further faults in the same
// run.
Shared<CSVReader> findTable(const std::string& asset) {
    auto text = GameDataTable::LoadGameData(asset);
    auto table = text ? CSVReader::LoadCSV(std::move(*text)) : nullptr;
    // Set before the table is handed to the fault collector, so that it already carries its name
    // there.
    if (table) table->name = asset;
    if (auto* faults = TableFaults::current()) {
        if (!table) {
            faults->keepMissing(asset);
            return CSVReader::CreateReader();
        }
        faults->keep(table);
    }
    return table;
}

// Throws for a missing table, with a default text such as chapter_reward.csv is null if the caller
// gives none. While faults are collected, findTable returns a reader even then, so nothing is
// thrown here.
Shared<CSVReader> needTable(const std::string& asset, const std::string& error) {
    auto table = findTable(asset);
    if (!table) throw Error(error.empty() ? asset + ".csv is null" : error);
    return table;
}

static bool possible(int weight) { return weight > 0; }
// Returns the position, counted from 1, of the first weight above 0: {0, 0, 30, 70} gives 3. If no
// weight is above 0, the result is 0.
int lowestChance(const std::vector<int>& weights) {
    auto first = std::find_if(weights.begin(), weights.end(), possible);
    return first == weights.end() ? 0 : static_cast<int>(first - weights.begin()) + 1;
}
int highestChance(const std::vector<int>& weights) {
    // Searches from the back, and the distance to rend() is again the position from 1: {0, 20, 80,
    // 0} skips one entry and gives 3. Without a match the search ends at rend() and gives 0.
    return static_cast<int>(weights.rend() - std::find_if(weights.rbegin(), weights.rend(), possible));
}

} // namespace game
