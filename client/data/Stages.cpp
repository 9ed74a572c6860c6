/*
 * Loads the stages from world_dungeon_proto into one map, keyed by world, act, stage number and
 * difficulty, and answers the look-ups from it. Results are copies, so callers cannot change the
 * table through them. GetStageRewardInfo and both forms of GetWorldDungeonInfo answer a failed
 * search with a default stage, which callers recognise by its act 0. Dates and times stay texts
 * while loading; their methods parse them anew at each call and log a warning if a text is
 * unreadable.
 */
#include "client/data/Stages.h"

#include <algorithm>
#include <tuple>

#include "client/data/Constants.h"
#include "client/data/Tables.h"
#include "engine/base/Text.h"

namespace game {

// ---- Loading ----

static std::vector<int> readWeekdays(std::string_view text) {
    // A stage without an entry is open on all seven days.
    if (text.empty()) return {0, 1, 2, 3, 4, 5, 6};
    std::vector<int> days;
    for (auto& day : split(text, '/')) {
        days.push_back(toInt(day));
        // For "0/6/7" this names the 7. It has an effect just while a TableFaults object exists
        // and a row is being read.
        if (days.back() < 0 || days.back() > 6)
            TableFaults::tell(format("open_day {0} is no weekday from 0 to 6", day));
    }
    return days;
}

void GameDataTable::Initialize_WorldDungeonInfoTable() {
    announceLoad(__func__);
    auto csv = findTable("world_dungeon_proto");
    if (!csv) return;
    eachRecord<WorldDungeonRewardData>(*csv, [&](auto stage, int row) {
        // These rows stay out of the map, so neither look-ups nor stage counts include them.
        if (stage->world == WORLD_TYPE::ADVENT && stage->id >= 200000) return;
        stage->open_day = readWeekdays(csv->GetData(row, "open_day"));
        tables->worldDungeonInfo.add(GetStageKeyForDict(stage->world, stage->act, stage->stage, stage->difficulty),
                                     stage);
    });
}

// ---- Look-ups ----

WorldDungeonRewardData GameDataTable::GetStageRewardInfo(WORLD_TYPE world, int act, int stage,
                                                         DUNGEON_DIFFICULTY difficulty) const {
    // The two defence decks are not looked up in the table. They get a stage made here, whose act
    // 1 keeps callers from taking it for a missing one and whose id stays 0.
    if (world != WORLD_TYPE::ARENA_DEFENCE_DECK && world != WORLD_TYPE::GUILDARENA_DEFENCE_DECK)
        return GetWorldDungeonInfo(world, act, stage, difficulty);
    WorldDungeonRewardData deck;
    deck.world = world;
    deck.act = deck.stage = 1;
    deck.difficulty = DUNGEON_DIFFICULTY::EASY;
    deck.slots = 5;
    return deck;
}

WorldDungeonRewardData GameDataTable::GetWorldDungeonInfo(WORLD_TYPE world, int act, int stage,
                                                          DUNGEON_DIFFICULTY difficulty) const {
    auto* info = tables->worldDungeonInfo.find(GetStageKeyForDict(world, act, stage, difficulty));
    return info ? **info : WorldDungeonRewardData();
}

WorldDungeonRewardData GameDataTable::GetWorldDungeonInfo(int id) const {
    for (auto& [key, stage] : tables->worldDungeonInfo)
        if (stage->id == id) return *stage;
    return {};
}

// Returns copies of the stages that pass `fits`, sorted by world, difficulty, act and number.
template <class F>
static std::vector<WorldDungeonRewardData> sortedStages(const Tables& tables, F fits) {
    // Sorts the shared rows and copies the stages afterwards, so that sorting moves pointers
    // instead of whole structs with their texts.
    Rows<WorldDungeonRewardData> rows;
    for (auto& [key, stage] : tables.worldDungeonInfo)
        if (fits(*stage)) rows.push_back(stage);
    std::sort(rows.begin(), rows.end(), [](auto& a, auto& b) {
        // Difficulty ranks before act, so act 1 of a higher difficulty follows the last act of a
        // lower one.
        return std::tie(a->world, a->difficulty, a->act, a->stage) <
               std::tie(b->world, b->difficulty, b->act, b->stage);
    });
    std::vector<WorldDungeonRewardData> stages;
    stages.reserve(rows.size());
    for (auto& row : rows) stages.push_back(*row);
    return stages;
}

std::vector<WorldDungeonRewardData> GameDataTable::GetAllDungeonInfo() const {
    return sortedStages(*tables, [](auto&) { return true; });
}

std::vector<WorldDungeonRewardData> GameDataTable::GetDungeonInfos(WORLD_TYPE world) const {
    return sortedStages(*tables, [&](auto& stage) { return stage.world == world; });
}

int GameDataTable::GetStageCount(WORLD_TYPE inWorld, int inAct, DUNGEON_DIFFICULTY inDifficulty) const {
    std::string key = enumText(inWorld) + "_" + std::to_string(inAct) + "_" + enumText(inDifficulty);
    // The first request stores its result, even a count of 0, and later ones return it unchanged.
    // The table has to be loaded before anyone asks, because stages added afterwards would not be
    // counted.
    if (auto* known = tables->_cached_stage_count.find(key)) return *known;
    int count = 0;
    for (auto& [id, stage] : tables->worldDungeonInfo)
        if (stage->world == inWorld && stage->difficulty == inDifficulty && stage->act == inAct) count++;
    return tables->_cached_stage_count.add(key, count);
}

int GameDataTable::GetStageOpendKey(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const {
    auto info = GetWorldDungeonInfo(world, act, stage, difficulty);
    // 0 means that no stage has to be cleared first, or that the stage asked for does not exist.
    return info.openflag_stage_desc.empty() ? 0 : toInt(info.openflag_stage_desc);
}

int GameDataTable::GetDungeonRetake(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const {
    return GetStageRewardInfo(world, act, stage, difficulty).retake;
}
int GameDataTable::GetLimited_UserLevel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const {
    return GetStageRewardInfo(world, act, stage, difficulty).limited_userlevel;
}

// Finds the stage beyond either end of an act. Number 0 reads stage 1 and follows
// openflag_stage_desc to the stage required before it; DUNGEON_STAGE_MAX + 1 reads stage
// DUNGEON_STAGE_MAX and follows next_stage_id_1. Numbers within the range, and worlds other than
// DUNGEON and PROP, give nothing.
std::optional<WorldDungeonRewardData> GameDataTable::GetDungeonMinMaxStageData(WORLD_TYPE type, int act, int stage,
                                                                               DUNGEON_DIFFICULTY difficulty) const {
    if ((type != WORLD_TYPE::DUNGEON && type != WORLD_TYPE::PROP) ||
        (stage >= 1 && stage <= Constants::DUNGEON_STAGE_MAX))
        return {};
    auto neighbour = GetStageRewardInfo(type, act, stage > Constants::DUNGEON_STAGE_MAX ? stage - 1 : 1, difficulty);
    auto& link = stage > Constants::DUNGEON_STAGE_MAX ? neighbour.next_stage_id_1 : neighbour.openflag_stage_desc;
    // The neighbour may be missing, or may have no link because nothing comes before or after it.
    if (neighbour.act == 0 || link.empty()) return {};
    auto linked = GetWorldDungeonInfo(toInt(link));
    return linked.act == 0 ? std::nullopt : std::optional(linked);
}

// ---- Opening times ----

static void warnOf(const WorldDungeonRewardData& stage, const std::string& text) {
    log::warning("Stage {0} stays closed: \"{1}\" is no date or time", stage.id, text);
}

static DateTime dateOf(const WorldDungeonRewardData& stage, const std::string& text, DateTime closed) {
    if (text.empty()) return DateTime::min();
    if (auto date = DateTime::tryParse(text)) return *date;
    warnOf(stage, text);
    return closed;
}
// An unreadable opening date becomes the latest possible one, so the opening still lies ahead.
DateTime WorldDungeonRewardData::open_date() const { return dateOf(*this, open_date_str, DateTime::max()); }
DateTime WorldDungeonRewardData::close_date() const { return dateOf(*this, close_date_str, DateTime::min()); }

// Reads a time such as "20:30" or "20:30:15".
static TimeSpan timeOf(const WorldDungeonRewardData& stage, const std::string& text) {
    if (text.empty()) return TimeSpan::min();
    auto parts = split(text, ':');
    // Missing seconds count as 0, but a missing hour or minute as -1, which the range check below
    // refuses. "20:30" gives 20 * 3600 + 30 * 60 = 73800 seconds, "20:30:15" gives 73815, and
    // "24:00" is refused.
    auto part = [&](size_t i) { return i < parts.size() ? toIntOr(parts[i], -1) : i == 2 ? 0 : -1; };
    int hour = part(0), minute = part(1), second = part(2);
    if (parts.size() <= 3 && hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60)
        return TimeSpan::seconds(hour * 3600 + minute * 60 + second);
    warnOf(stage, text);
    return TimeSpan::min();
}
TimeSpan WorldDungeonRewardData::open_time01() const { return timeOf(*this, open_time01_str); }
TimeSpan WorldDungeonRewardData::open_time02() const { return timeOf(*this, open_time02_str); }
TimeSpan WorldDungeonRewardData::open_time03() const { return timeOf(*this, open_time03_str); }
TimeSpan WorldDungeonRewardData::open_time04() const { return timeOf(*this, open_time04_str); }
TimeSpan WorldDungeonRewardData::open_time05() const { return timeOf(*this, open_time05_str); }

// open_day is not bound here, because the loader splits its cell itself. The date and time columns
// need explicit names, since their plain names belong to the parsing methods and the fields end in
// _str.
RECORD(WorldDungeonRewardData) {
    FIELDS(id, act, stage, difficulty, cost, slots, exp, gold, drop_item01, drop_item02, drop_item03, drop_item04,
           drop_item05, next_stage_id_1, next_stage_id_2, openflag_stage_desc, open_min, retake, limited_userlevel,
           winPoint, losePoint, open_week);
    to.field("world_type", &Self::world);
    to.field("open_date", &Self::open_date_str);
    to.field("close_date", &Self::close_date_str);
    to.field("open_time01", &Self::open_time01_str);
    to.field("open_time02", &Self::open_time02_str);
    to.field("open_time03", &Self::open_time03_str);
    to.field("open_time04", &Self::open_time04_str);
    to.field("open_time05", &Self::open_time05_str);
}

} // namespace game
