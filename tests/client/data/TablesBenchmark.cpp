// Measures how long it takes to load the tables and texts of a large game, compared with just reading their files, how
// much memory they need, and how long look-ups take.
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "client/data/CSUtil.h"
#include "client/data/CSVReader.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "engine/base/Log.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"
#include "engine/widgets/Localization.h"

using namespace game;

constexpr int Heroes = 3000, SkillRows = 60000, Stages = 2000, WavesOfStage = 10, TextTables = 14, Texts = 30000;
constexpr int ActiveSkillRows = 9999; // the most rows that hero_skill_dict can refer to

// Integer division keeps the forms of a hero together: 3, 4 and 5 give 1100, 1101 and 1102. The
// numbers reach 100902, which still fits the six digits of a skill ID.
static int heroNumber(int i) { return 1000 + i / 3 * 100 + i % 3; } // three forms per hero

static void writeGame(const std::string& folder) {
    auto write = [&](const std::string& name, const std::string& text) {
        Files::write(folder + "/" + name + ".csv", text);
    };
    std::string heroes =
        "vnum,Name,TYPE,Prop,Grade,StartStarRate,Kind,AWAKEN,Atk,Def,Hp,AtkSpeed,MoveSpeed,AtkRange,CriRate,"
        "CriDmgRate\n";
    std::string groups =
        "No,Monster_1_No,Monster_1_Level,Monster_1_Skills,Monster_2_No,Monster_2_Level,Monster_2_Skills\n";
    for (int i = 0; i < Heroes; i++) {
        heroes += format("{0},Hero_{1},Healer,Fire,A,3,{1},{2},100,50,1000,0.8,1,0.6,0.15,0.5\n", heroNumber(i), i / 3,
                         i % 3);
        groups += format("{0},{1},31,1:10/2:12,{1},31,1:10\n", i + 1, heroNumber(i));
    }
    std::string active = "ID,Slot,Level,Cost,Range,Amount,AmountBase,Status1_Type,Status1_Rate,Status1_Duration\n",
                others = active;
    for (int i = 0; i < SkillRows; i++) {
        // All heroes get one level before the next begins. Row 33000 is hero 1000 again, with slot
        // 1 and level 2. The first 9999 rows therefore hold levels 1 to 3 of slot 0 for every hero
        // and level 4 for the first 999.
        int hero = heroNumber(i % Heroes), slot = i / Heroes / 10, level = i / Heroes % 10 + 1;
        (i < ActiveSkillRows ? active : others) +=
            format("H{0:D6}_{1:D2},{1},{2},8,1.5,1.6,AttackPoint,Stun,0.5,2\n", hero, slot, level);
    }
    std::string waves =
        "World,Act,Stage,Difficult,Zone,WaveRound,WaveNo,Condition,RelatedWaveNo,LevelName,SceneName,WaveDelay\n";
    for (int i = 0; i < Stages * WavesOfStage; i++) {
        // Row 17 is wave 7 of stage 1, counted from 0. It is written as act 1, stage 2, zone 2,
        // round 3 with monster group 18.
        int stage = i / WavesOfStage, wave = i % WavesOfStage;
        waves += format("DUNGEON,{0},{1},EASY,{2},{3},{4},DIE,,Text_StageName_{0}_{1},Forest,0\n", stage / 8 + 1,
                        stage % 8 + 1, wave / 5 + 1, wave % 5 + 1, i % Heroes + 1);
    }
    write("tables/hero_table", heroes);
    write("tables/mob_table", groups);
    write("tables/HeroSkillData", active);
    write("tables/HeroSkillData_LeaderPassive", others);
    write("tables/wave_table", waves);
    // The index tables describe the tables written above, so they come after them.
    for (auto& [name, text] : CSUtil::BuildIndexTables()) write("tables/" + name, text);
    for (int table = 0; table < TextTables; table++) {
        std::string texts = "KEY,English,Korean,Chinese\n";
        // The texts are dealt out in turn: file 0 gets 0, 14, 28 and so on. Each key is therefore
        // in exactly one file.
        for (int i = table; i < Texts; i += TextTables)
            texts += format(
                "Text_{0},\"A text of some words, the {0}th\",Words in another language {0},And in a third {0}\n", i);
        write("texts/" + std::to_string(table), texts);
    }
}

static void load(const std::string& folder) {
    GameDataTable::Instance().InitializeAll();
    for (int table = 0; table < TextTables; table++)
        Localization::merge(Files::read(folder + "/texts/" + std::to_string(table) + ".csv"));
}

// Both stores are global. Without this, a further load would start with the data of the previous
// one.
static void forget() {
    GameDataTable::Reset();
    Localization::clear();
}

template <class Work>
static double seconds(Work work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Runs the work in a separate process and returns its peak memory in KB.
template <class Work>
static long memoryOf(Work work) {
    // The child inherits unwritten output and flushes it too, so it would be printed twice.
    std::fflush(stdout);
    // The peak memory of a process never falls, so each piece of work needs a process of its own
    // to be measured separately.
    pid_t process = fork();
    if (process == 0) {
        work();
        std::fflush(stdout);
        // _exit leaves out the cleanup that belongs to the parent. It does not flush either, hence
        // the line before it.
        _exit(0);
    }
    int status = 0;
    rusage usage{};
    if (process < 0 || wait4(process, &status, 0, &usage) < 0 || status != 0) {
        std::printf("A part of the work has failed\n");
        std::exit(1);
    }
    return usage.ru_maxrss;
}

int main() {
    log::setConsole(false);
    const std::string folder = Files::cacheFolder() + "/grown";
    content::addFolder(folder);
    // The original loader is kept because its replacement calls it first. The replacement must be
    // in place before anything is loaded, since most tables of the game are not written here.
    auto fromFolder = GameDataTable::LoadGameData;
    GameDataTable::LoadGameData = [&](const std::string& name) { // tables that were not written are empty
        auto text = fromFolder(name);
        return text ? text : std::optional<std::string>("id\n");
    };
    // Writing happens in a child, so the memory it needs does not stay in this process and distort
    // the later measurements.
    memoryOf([&] { writeGame(folder); });

    long bytes = 0;
    std::vector<std::string> files;
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file()) continue;
        files.push_back(entry.path());
        bytes += static_cast<long>(entry.file_size());
    }
    // The peak of a child that does nothing is subtracted, which leaves the cost of loading. With
    // 10 MB of files, 30 MB more memory gives a share of 3, just within the limit.
    double share =
        static_cast<double>(memoryOf([&] { load(folder); }) - memoryOf([] {})) * 1024 / static_cast<double>(bytes);

    std::vector<double> ratios;
    double ours = 0;
    // Results are stored in a volatile variable so that the compiler cannot drop the work being
    // measured.
    volatile size_t sink = 0;
    // Forgetting the old data is not timed. Nothing is forgotten after the last run, because the
    // look-ups below need its data.
    for (int run = 0; run < 21; run++) {
        forget();
        ours = seconds([&] { load(folder); });
        // The plain read follows directly after the load, so a slow moment of the machine is
        // likely to affect both sides of the ratio. Each byte goes into the sum, so the contents
        // are really visited.
        double plain = seconds([&] {
            size_t sum = 0;
            for (auto& file : files)
                for (char c : Files::read(file)) sum = sum * 31 + static_cast<unsigned char>(c);
            sink = sum;
        });
        ratios.push_back(ours / plain);
    }
    // With 21 runs, index 10 is the median. A few unusually slow runs do not change it.
    std::nth_element(ratios.begin(), ratios.begin() + 10, ratios.end());
    bool within = ratios[10] <= 6 && share <= 3;
    std::printf("%ld KB loaded in %.1f ms: %.2f plain reads (at most 6), %.2f times the memory (at most 3)\n",
                bytes / 1024, ours * 1000, ratios[10], share);

    auto& tables = GameDataTable::Instance();
    // The average time per call is given in microseconds. A single slow kind of look-up is enough
    // to make the whole benchmark fail.
    auto lookUp = [&](const char* what, int count, auto one) {
        double each = seconds([&] {
                          for (int i = 0; i < count; i++) one(i);
                      }) /
                      count * 1e6;
        within = within && each < 10;
        std::printf("%-22s %6.2f us (at most 10)\n", what, each);
    };
    lookUp("a hero with its skills", Heroes,
           [&](int i) { sink = tables.GetHeroInfo(heroNumber(i))->skillLevelData.size(); });
    // The same heroes are asked for again, so work that is done only at the first access shows up
    // as a difference between the two lines.
    lookUp("the same again", Heroes, [&](int i) { sink = tables.GetHeroInfo(heroNumber(i))->skillLevelData.size(); });
    lookUp("a group of monsters", Heroes, [&](int i) { sink = tables.GetMonsterInfos(i + 1).size(); });
    // Act and stage are computed as in writeGame, so every look-up meets an existing stage: 9 is
    // stage 2 of act 2.
    lookUp("a stage with its waves", Stages, [&](int i) {
        sink = tables.GetStageData(WORLD_TYPE::DUNGEON, i / 8 + 1, i % 8 + 1, DUNGEON_DIFFICULTY::EASY).size();
    });
    // The time includes building the key.
    lookUp("a text", Texts, [&](int i) { sink = Localization::text("Text_" + std::to_string(i)).size(); });
    std::printf("%s", within ? "" : "TOO MUCH\n");
    // The exit code lets a script notice that a limit was exceeded.
    return within ? 0 : 1;
}
