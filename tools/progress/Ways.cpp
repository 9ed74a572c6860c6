#include "tools/progress/Ways.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <map>
#include <thread>

#include "client/battle_ui/result/Improvements.h"
#include "client/data/GameDataTable.h"
#include "client/model/PartyRules.h"
#include "client/party/PartyGuests.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Text.h"
#include "tests/client/emulation/NewAccount.h"
#include "tools/progress/Fight.h"
#include "tools/progress/Player.h"

namespace game {

namespace {

constexpr size_t allWays = static_cast<size_t>(Way::count);

struct Fought {
    int stage = 0;
    double foes = 0; // strength of the enemies, as a share of the party's
    Challenge challenge{}; // the game's own rating of how hard the stage is
    std::array<Outcome, allWays> outcomes;

    Outcome& Of(Way way) { return outcomes[static_cast<size_t>(way)]; }
    const Outcome& Of(Way way) const { return outcomes[static_cast<size_t>(way)]; }
};
using Stages = std::map<int, std::vector<Fought>>;

// Returns a stage's name, such as "1-4", or an empty text if `isFirst` is false: tables name each stage only once.
std::string nameOf(int stage, bool isFirst = true) {
    return isFirst ? format("{0}-{1}", stage / 100 % 100, stage % 100) : "";
}
const char* nameOf(Way way) { return wayNames[static_cast<size_t>(way)].data(); }

struct Options {
    int from = 10101, until = 10308; // ids of the first and the last stage
    int players = 6, atOnce = 0;
    std::vector<Way> ways;
    bool isCareless = false, takesGuests = false;
    bool showsWaves = false, showsBosses = false, showsHeals = false, showsChallenge = false;
};

Options read(const std::vector<std::string_view>& words) {
    constexpr std::string_view difficulties[] = {"easy", "hard", "hell"};
    Options options;
    int difficulty = 1;
    std::vector<int> stages, numbers;
    for (auto word : words) {
        const auto named = std::ranges::find(difficulties, word);
        const auto way = std::ranges::find(wayNames, word);
        if (word == "forgetful") options.isCareless = true;
        else if (word == "waves") options.showsWaves = true;
        else if (word == "chiefs") options.showsBosses = true;
        else if (word == "says") options.showsChallenge = true;
        else if (word == "heals") options.showsHeals = true;
        else if (word == "guests") options.takesGuests = true;
        else if (way != wayNames.end()) options.ways.push_back(static_cast<Way>(way - wayNames.begin()));
        else if (named != std::end(difficulties)) difficulty = static_cast<int>(named - difficulties) + 1;
        else if (const auto parts = split(word, '-'); parts.size() == 2)
            stages.push_back(toInt(parts[0]) * 100 + toInt(parts[1]));
        else numbers.push_back(toInt(word));
    }
    options.from = difficulty * 10000 + (stages.empty() ? 101 : stages.front());
    options.until = difficulty * 10000 + (stages.empty() ? 308 : stages.back());
    if (options.ways.empty())
        for (size_t way = 0; way < allWays; way++) options.ways.push_back(static_cast<Way>(way));
    if (!numbers.empty()) options.players = numbers[0];
    options.atOnce = numbers.size() > 1 ? numbers[1] : static_cast<int>(std::thread::hardware_concurrency());
    return options;
}

// Lets a simulated player go through the story. From stage `options.from` on, he fights each battle once with every
// behaviour in `options.ways`, and the outcomes are written to `out`. Every battle counts as won, so that he always
// reaches the next stage.
void play(const Options& options, uint64_t seed, FILE* out) {
    DateTime::setClock(DateTime::localNow());
    const NewAccount isNew;
    Emulation device;
    const auto tryAll = [&](const WorldDungeonRewardData& stage, const Heroes& party, const Outfit& outfit,
                            uint64_t battleSeed, const Heroes& opponents, Way) -> Outcome {
        const bool isCompared =
            stage.world == WORLD_TYPE::DUNGEON && stage.id >= options.from && stage.id <= options.until;
        if (!isCompared) return {.isWon = true, .seconds = 60};
        const Heroes members = options.takesGuests ? withGuests(party, stage) : party;
        Fought fought{stage.id, strengthOf(stage) / strengthOf(members, {.wantsHealer = true}),
                      challengeOf(stage, members)};
        for (const Way way : options.ways) fought.Of(way) = fight(stage, members, outfit, battleSeed, opponents, way);
        std::fwrite(&fought, sizeof fought, 1, out);
        return {.isWon = true, .seconds = fought.Of(options.ways.front()).seconds};
    };
    Player(device.player, tryAll, seed, options.isCareless).playUntil(options.until);
    std::fflush(out);
}

// Prints how quickly heroes lose the last half of their health.
void printDeaths(const Stages& stages, const std::vector<Way>& ways) {
    std::printf(
        "\nfrom half of their health to nothing:  heroes   below 2 s   below 4 s   below 3 blows   half of them\n");
    for (const Way way : ways) {
        std::vector<Death> deaths;
        for (auto& [stage, fights] : stages)
            for (auto& fought : fights)
                for (auto& death : fought.Of(way).deaths)
                    if (death.blows) deaths.push_back(death);
        std::ranges::sort(deaths, {}, &Death::seconds);
        const auto share = [&](auto isSo) {
            return 100.0 * static_cast<double>(std::ranges::count_if(deaths, isSo)) /
                   static_cast<double>(std::max<size_t>(1, deaths.size()));
        };
        std::printf("%-38s %6zu %10.0f%% %10.0f%% %14.0f%% %12.1f s\n", nameOf(way), deaths.size(),
                    share([](auto& death) { return death.seconds < 2; }),
                    share([](auto& death) { return death.seconds < 4; }),
                    share([](auto& death) { return death.blows < 3; }),
                    deaths.empty() ? 0.0 : static_cast<double>(deaths[deaths.size() / 2].seconds));
    }
}

void print(const Stages& stages, const std::vector<Way>& ways) {
    std::printf(
        "            won  fallen   party  weakest   lost to announced blows, to others  seconds  tricks seen, "
        "stopped   (means; health in percent)\n");
    for (auto& [stage, fights] : stages)
        for (const Way way : ways) {
            Outcome sum{.lowestHealth = 0, .weakest = 0};
            int won = 0;
            for (auto& fought : fights) {
                const Outcome& one = fought.Of(way);
                won += one.isWon;
                sum.seconds += one.seconds;
                sum.lowestHealth += one.lowestHealth;
                sum.weakest += one.weakest;
                sum.dead += one.dead;
                sum.announcedLoss += one.announcedLoss;
                sum.otherLoss += one.otherLoss;
                sum.tricks += one.tricks;
                sum.seen += one.seen;
                sum.stopped += one.stopped;
            }
            const auto count = static_cast<double>(fights.size());
            const auto percent = [count](float all) { return 100 * static_cast<double>(all) / count; };
            const std::string tricks =
                sum.tricks == 0 ? "" : format("{0} of {1}, {2}", sum.seen, sum.tricks, sum.stopped);
            std::printf("%-4s %-8s %3.0f%% %6.1f %7.0f %8.0f %25.0f %10.0f %8.0f  %s\n",
                        nameOf(stage, way == ways.front()).c_str(), nameOf(way), 100 * won / count, sum.dead / count,
                        percent(sum.lowestHealth), percent(sum.weakest), percent(sum.announcedLoss),
                        percent(sum.otherLoss), static_cast<double>(sum.seconds) / count, tricks.c_str());
        }
}

// Prints how long each wave takes, and how dangerous it is.
void printWaves(const Stages& stages, const std::vector<Way>& ways) {
    std::printf("\nseconds of each wave, with only one foe left, lowest health of a single hero\n");
    for (auto& [stage, fights] : stages)
        for (const Way way : ways) {
            std::printf("%-4s %-8s", nameOf(stage, way == ways.front()).c_str(), nameOf(way));
            for (size_t i = 0; i < std::tuple_size_v<decltype(Outcome::waves)>; i++) {
                WaveCourse sum{.weakest = 0};
                int count = 0;
                for (auto& fought : fights) {
                    const WaveCourse& one = fought.Of(way).waves[i];
                    if (one.seconds <= 0) continue;
                    count++;
                    sum.seconds += one.seconds;
                    sum.single += one.single;
                    sum.weakest += one.weakest;
                }
                const auto mean = [count](float all) { return static_cast<double>(all) / count; };
                if (count > 0)
                    std::printf("  %3.0f %2.0f %3.0f", mean(sum.seconds), mean(sum.single), 100 * mean(sum.weakest));
            }
            std::printf("\n");
        }
}

// Prints how long bosses live, and how many announced skills they finish.
void printBosses(const Stages& stages, const std::vector<Way>& ways) {
    std::printf("\nchiefs: seconds, the fewest; great acts, the fewest\n");
    for (auto& [stage, fights] : stages)
        for (const Way way : ways) {
            double seconds = 0, acts = 0;
            float least = 1000;
            int fewest = 100, count = 0;
            for (auto& fought : fights) {
                const Outcome& one = fought.Of(way);
                if (one.bossSeconds == 0 || !one.isWon) continue;
                count++;
                seconds += static_cast<double>(one.bossSeconds);
                acts += one.bossSkills;
                least = std::min(least, one.bossSeconds);
                fewest = std::min(fewest, one.bossSkills);
            }
            if (count > 0)
                std::printf("%-4s %-8s %5.0f %4.0f %7.1f %4d\n", nameOf(stage, way == ways.front()).c_str(),
                            nameOf(way), seconds / count, static_cast<double>(least), acts / count, fewest);
        }
}

// Shows whether heals can make up for the strongest hits.
void printHeals(const Stages& stages) {
    std::printf("\nin percent of a hero's health:  a heal for one   for all   the strongest blow, with auto   acts\n");
    for (auto& [stage, fights] : stages) {
        const auto mean = [&fights](Way way, float Outcome::* value) {
            double sum = 0;
            for (auto& fought : fights) sum += static_cast<double>(fought.Of(way).*value);
            return 100 * sum / static_cast<double>(fights.size());
        };
        std::printf("%-28s %18.0f %9.0f %30.0f %6.0f\n", nameOf(stage).c_str(), mean(Way::Auto, &Outcome::healsOne),
                    mean(Way::Auto, &Outcome::healsAll), mean(Way::Auto, &Outcome::strongestHit),
                    mean(Way::Acts, &Outcome::strongestHit));
    }
}

// Prints how hard the game rates each stage, and how many heroes die there.
void printChallenge(const Stages& stages) {
    std::printf("\n      foes   light  fair  tough  risky   fallen with auto, of all who lose nobody   with acts\n");
    for (auto& [stage, fights] : stages) {
        double foes = 0;
        std::array<int, 4> said{};
        std::array<double, 2> dead{}, unhurt{};
        for (auto& fought : fights) {
            foes += fought.foes;
            said.at(static_cast<size_t>(fought.challenge))++;
            for (size_t i = 0; const Way way : {Way::Auto, Way::Acts}) {
                const Outcome& one = fought.Of(way);
                dead.at(i) += one.isWon ? one.dead : 5;
                unhurt.at(i++) += one.isWon && one.dead == 0;
            }
        }
        const auto count = static_cast<double>(fights.size());
        std::printf("%-4s %4.0f%% %6d %5d %6d %6d %18.1f %5.0f%% %24.1f %5.0f%%\n", nameOf(stage).c_str(),
                    100 * foes / count, said[0], said[1], said[2], said[3], dead[0] / count, 100 * unhurt[0] / count,
                    dead[1] / count, 100 * unhurt[1] / count);
    }
}

} // namespace

void compareWays(const std::vector<std::string_view>& words) {
    const Options options = read(words);
    loadBattles(options.from, options.until);
    std::vector<FILE*> playing;
    for (int player = 1, ended = 0; player <= options.players; player++) {
        // At most `atOnce` players run at the same time, each in a process of his own.
        if (player - 1 - ended == options.atOnce && wait(nullptr) > 0) ended++;
        int report[2];
        if (pipe(report) != 0) throw Error("There is no way to another process");
        if (fork() == 0) {
            close(report[0]);
            play(options, static_cast<uint64_t>(player), fdopen(report[1], "w"));
            _exit(0);
        }
        close(report[1]);
        playing.push_back(fdopen(report[0], "r"));
    }
    Stages stages;
    for (FILE* report : playing) {
        for (Fought fought; std::fread(&fought, sizeof fought, 1, report) == 1;) stages[fought.stage].push_back(fought);
        std::fclose(report);
    }
    while (wait(nullptr) > 0) {}
    print(stages, options.ways);
    if (options.showsWaves) printWaves(stages, options.ways);
    if (options.showsBosses) printBosses(stages, options.ways);
    if (options.showsHeals) printHeals(stages);
    if (options.showsChallenge) printChallenge(stages);
    printDeaths(stages, options.ways);
}

} // namespace game
