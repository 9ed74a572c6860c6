/*
 * Reads the waves of a stage from two tables: one maps a stage key to row numbers, the other holds
 * the rows. ParseStageWaves walks these rows in order, carries place cells down, merges rows of
 * the same zone and round into one wave and adds a condition for each row that names a known one.
 * The other wave look-ups build on it and parse the stage anew at each call.
 * Initialize_WaveDataTable has to run before them.
 */
#include "client/data/Waves.h"

#include <algorithm>
#include <tuple>

#include "client/data/Monsters.h"
#include "client/data/Tables.h"
#include "client/data/WaveConditionChecker.h"
#include "engine/base/Text.h"

namespace game {

void GameDataTable::Initialize_WaveDataTable() {
    auto index = findTable("wave_table_dict");
    if (!index) throw Error("Failed to load wave_table_dict");
    eachRow(*index, [&](int row) {
        tables->wave_data_dict.add(std::string(index->GetData(row, "id")), std::string(index->GetData(row, "rows")));
    });
    // A missing wave_table raises no error here; ParseWaveRows then returns no rows, so stages
    // have no waves.
    tables->wave_data_csv = findTable("wave_table");
}

// ---- Rows of a stage ----

std::string GameDataTable::GetStageKeyForDict(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult) {
    // ParseWaveRows looks this text up among the ids of wave_table_dict, so the parts and their
    // order have to match the table.
    return enumText(world) + "_" + std::to_string(act) + "_" + std::to_string(stage) + "_" + enumText(difficult);
}

std::string GameDataTable::GetStageID(WORLD_TYPE world, int Act, int Stage, int Zone, DUNGEON_DIFFICULTY difficulty) {
    return format("{0}_{1}_{2}_{3}_{4}", enumText(world), Act, Stage, Zone, enumText(difficulty));
}

// Turns "12:13:14" into 12, 13 and 14 and keeps their order, on which the carried cells and the
// zone count rely. An unknown stage gives an empty list.
std::vector<int> GameDataTable::ParseWaveRows(const std::string& key) const {
    std::vector<int> rows;
    auto* list = tables->wave_data_dict.find(key);
    if (!list || !tables->wave_data_csv) return rows;
    for (auto& row : split(*list, ':'))
        if (!row.empty()) rows.push_back(toInt(row));
    return rows;
}

int GameDataTable::GetZoneCount(WORLD_TYPE inWorld, int inAct, int inStage, DUNGEON_DIFFICULTY inDifficulty) const {
    if (inWorld == WORLD_TYPE::ARENA_OFFENSE || inWorld == WORLD_TYPE::ARENATWO) return 1;
    // Counts changes of zone from row to row: 1, 1, 2, 2, 3 gives 3. The rows of a zone have to
    // stand together, since 1, 2, 1 would give 3 as well. The start value of -1 differs from the
    // zone numbers, so the first row counts too.
    int zones = 0, before = -1;
    for (int row : ParseWaveRows(GetStageKeyForDict(inWorld, inAct, inStage, inDifficulty))) {
        int zone = tables->wave_data_csv->GetDataInt(row, "Zone");
        if (zone != before) zones++;
        before = zone;
    }
    return zones;
}

// The reader may be null if there are no rows, because it is used only inside the loop.
static std::optional<std::string> firstText(const std::vector<int>& rows, const Shared<CSVReader>& csv,
                                            std::string_view column) {
    for (int row : rows)
        if (auto text = csv->GetData(row, column); !text.empty()) return std::string(text);
    return {};
}

std::string GameDataTable::GetStageName(WORLD_TYPE world, int inAct, int stage, DUNGEON_DIFFICULTY difficulty) const {
    return firstText(ParseWaveRows(GetStageKeyForDict(world, inAct, stage, difficulty)), tables->wave_data_csv,
                     "LevelName")
        .value_or("");
}

std::optional<std::string> GameDataTable::GetSceneName(WORLD_TYPE world, int inAct, int stage,
                                                       DUNGEON_DIFFICULTY difficulty) const {
    return firstText(ParseWaveRows(GetStageKeyForDict(world, inAct, stage, difficulty)), tables->wave_data_csv,
                     "SceneName");
}

// ---- Parsing ----

namespace {

// The cells that say where a wave appears. An empty cell takes the text of the row above.
struct WaveRow {
    // These views own no text, so the table they were taken from has to outlive them.
    std::string_view World, Act, Stage, Zone, WaveRound, Difficult;

    void take(const CSVReader& csv, int row) {
        auto carry = [&](std::string_view& text, std::string_view column) {
            if (auto cell = csv.GetData(row, column); !cell.empty()) text = cell;
        };
        carry(World, "World");
        carry(Act, "Act");
        carry(Stage, "Stage");
        carry(Zone, "Zone");
        carry(WaveRound, "WaveRound");
        carry(Difficult, "Difficult");
    }
    // Leaves out ADVENT acts from 900000 on; 899999 is still read. For other worlds, Act is not
    // parsed here.
    bool isLeftOut() const { return World == "ADVENT" && toInt(Act) > 899999; }
};

template <class T>
T named(std::string_view text) {
    if (auto value = tryEnum<T>(text)) return *value;
    throw FormatError(format("\"{0}\" is no {1}", text, enumTable<T>().name()));
}

// Compares upper-case names, so the caller converts the cell first. Null stands for an empty cell
// as well as for an unknown kind.
Shared<WaveConditionChecker> makeCondition(const std::string& kind) {
    if (kind == "FIRST") return make<WaveFirstChecker>();
    if (kind == "HP") return make<WaveHPChecker>();
    if (kind == "DIE") return make<WaveDieChecker>();
    if (kind == "TIME") return make<WaveTimeChecker>();
    return nullptr;
}

// Returns the list of watched waves, such as "*1/2" for waves 1 and 2. An empty cell stands for the previous wave, and
// "all" for all earlier waves.
std::string relatedRounds(std::string_view cell, int round) {
    if (cell.empty()) return std::to_string(round - 1);
    if (lower(trimmed(cell)) != "all") return std::string(cell);
    // Round 4 gives "*1/2/3", where the star asks for all three waves. Round 1 gives a lone "*", a
    // list without waves.
    std::vector<std::string> earlier;
    for (int n = 1; n < round; n++) earlier.push_back(std::to_string(n));
    return "*" + joined(earlier, "/");
}

void addCondition(SWaveInfo& wave, const CSVReader& csv, int row, const std::string& key) {
    std::string kind = upper(csv.GetData(row, "Condition"));
    auto condition = makeCondition(kind);
    if (!condition) {
        // A row may do without a condition, so only an unknown kind is logged. In both cases the
        // wave gets no checker from this row.
        if (!kind.empty()) log::warning("Wave {0} of {1} has an unknown condition {2}", wave.waveRound, key, kind);
        return;
    }
    std::string mistake;
    bool readable =
        condition->Initialize(wave.waveRound, relatedRounds(csv.GetData(row, "RelatedWaveNo"), wave.waveRound),
                              std::string(csv.GetData(row, "ConditionArgument")),
                              std::string(csv.GetData(row, "ConditionValue")), mistake);
    if (!readable) throw Error(format("WAVE PARSE ERROR({0}), Key({1}), Wave({2})", mistake, key, wave.waveRound));
    wave.checkers.push_back(condition);
}

std::vector<float> directionsOf(std::string_view cell) {
    std::vector<float> directions;
    // RANDOM and an empty cell both give an empty list, which means any direction.
    if (cell == "RANDOM") return directions;
    for (auto& direction : split(cell, '/'))
        if (!direction.empty()) directions.push_back(toFloat(direction));
    // A value outside 0 to 12 is reported but stays in the list.
    for (const float direction : directions)
        if (direction < 0 || direction > 12)
            TableFaults::tell(format("Direction {0} is no place on a clock", direction));
    return directions;
}

} // namespace

std::vector<Shared<SWaveInfo>> GameDataTable::ParseStageWaves(const std::string& key) const {
    std::vector<Shared<SWaveInfo>> waves;
    WaveRow texts;
    auto read = [&](const CSVReader& csv, int row) {
        // Comes before the check below, because a left-out row may still hold cells that later
        // rows inherit.
        texts.take(csv, row);
        if (texts.isLeftOut()) return;
        // World, difficulty, zone and round are read before the wave is looked up, so an error in
        // them adds no half-filled wave.
        auto world = named<WORLD_TYPE>(texts.World);
        auto difficulty = named<DUNGEON_DIFFICULTY>(texts.Difficult);
        int zone = toInt(texts.Zone), round = toInt(texts.WaveRound);

        // Each row of a wave adds a condition; the last row decides name, scene, delay and directions.
        auto known = std::find_if(waves.begin(), waves.end(),
                                  [&](auto& wave) { return wave->waveRound == round && wave->Zone == zone; });
        auto wave = known == waves.end() ? waves.emplace_back(make<SWaveInfo>()) : *known;
        wave->world_type = world;
        wave->Act = toInt(texts.Act);
        wave->Stage = toInt(texts.Stage);
        wave->Zone = zone;
        wave->waveRound = round;
        wave->difficulty = difficulty;
        // The first row with a number other than 0 decides the monster group; later rows cannot
        // change it.
        if (wave->waveNo == 0) wave->waveNo = toInt(csv.GetData(row, "WaveNo"));
        // Needs waveRound, so it comes after the assignment above: in round 3, an empty
        // RelatedWaveNo becomes wave 2.
        addCondition(*wave, csv, row, key);
        wave->Direction = directionsOf(csv.GetData(row, "Direction"));
        wave->LevelName = csv.GetData(row, "LevelName");
        wave->SceneName = csv.GetData(row, "SceneName");
        wave->Hour = csv.GetData(row, "Hour");
        wave->waveDelayTime = csv.GetDataFloat(row, "WaveDelay");
        wave->checkerGroupType = csv.GetDataEnum<SWaveInfo::ECheckerGroupType>(row, "CheckerType");
    };
    for (int row : ParseWaveRows(key)) {
        auto& csv = *tables->wave_data_csv;
        readRow(csv, row, [&] { read(csv, row); });
    }
    // Puts zone 1, round 2 before zone 2, round 1, whatever the order of the rows.
    std::stable_sort(waves.begin(), waves.end(), [](auto& a, auto& b) {
        return std::tie(a->Zone, a->waveRound) < std::tie(b->Zone, b->waveRound);
    });
    return waves;
}

std::vector<Shared<SWaveInfo>> GameDataTable::ParseStageWaves(WORLD_TYPE world, int act, int stage,
                                                              DUNGEON_DIFFICULTY difficult) const {
    return ParseStageWaves(GetStageKeyForDict(world, act, stage, difficult));
}

std::vector<Shared<SWaveInfo>> GameDataTable::GetStageData(WORLD_TYPE inWorld, int inAct, int inStage,
                                                           DUNGEON_DIFFICULTY inDifficulty) const {
    return ParseStageWaves(inWorld, inAct, inStage, inDifficulty);
}

std::vector<Shared<SWaveInfo>> GameDataTable::GetWaveData(WORLD_TYPE world, int Act, int Stage, int Zone,
                                                          DUNGEON_DIFFICULTY difficulty) const {
    // Parses the whole stage and then drops the other zones, so asking zone by zone repeats all of
    // this work.
    auto waves = GetStageData(world, Act, Stage, difficulty);
    std::erase_if(waves, [&](auto& wave) { return wave->Zone != Zone; });
    return waves;
}

// Uses the zone count as the highest zone number, so zones have to run from 1 without gaps. A
// group used by two waves is listed twice. An error from GetMonsterInfos passes on to the caller.
std::vector<Shared<SMonsterInfo>> GameDataTable::GetMonsterInfosForStage(WORLD_TYPE world,
                                                                         DUNGEON_DIFFICULTY difficulty, int Act,
                                                                         int Stage) const {
    std::vector<Shared<SMonsterInfo>> all;
    for (int zone = 1, zones = GetZoneCount(world, Act, Stage, difficulty); zone <= zones; zone++)
        for (auto& wave : GetWaveData(world, Act, Stage, zone, difficulty)) {
            auto monsters = GetMonsterInfos(wave->waveNo);
            all.insert(all.end(), monsters.begin(), monsters.end());
        }
    return all;
}

// The checkers are shared, not cloned, so the copy and the original use the same ones, along with
// the monsters recorded in them.
Shared<SWaveInfo> SWaveInfo::Clone() const {
    auto copy = make<SWaveInfo>(*this);
    for (auto& monster : copy->mobs)
        if (monster) monster = monster->Clone();
    return copy;
}

} // namespace game
