// Simulates new players of the story, and compares how far they get with the aims in this file:
//
//     ./play progress              eight careful players and eight forgetful ones, two hours each
//     ./play progress 24 180       24 of each, three hours
//     ./play progress 24 180 2     the same, but only two play at once
//     ./play progress 24 180 2 forgetful     only the forgetful players; "careful": only the careful ones
//     ./play progress 24 180 2 both 101      the players 101 to 124, who have other random numbers
//     ./play progress 24 180 2 acts          careful players who use skills by hand; Hand.h lists other ways to fight
//     ./play progress ways 1-1 1-8           compares all ways of fighting in these stages: see tools/progress/Ways.h
//
// Forgetful players overlook half of their gifts. Rewards come from the game's tables, and each battle is fought as in
// the game. tools/progress/Player.cpp describes what else the players do.
#include <sys/wait.h>
#include <unistd.h>

#include <cmath>
#include <cstdio>
#include <map>
#include <numeric>
#include <thread>
#include <vector>

#include "engine/base/Text.h"
#include "engine/store/Settings.h"
#include "tests/client/emulation/NewAccount.h"
#include "tools/progress/Player.h"
#include "tools/progress/Ways.h"

using namespace game;

namespace {

// What players should have on average when they reach a stage.
struct Aim {
    int stage;
    const char* name;
    int minute, level, partyLevel, items, gold;
};
constexpr Aim aims[] = {{10101, "1-1", 0, 1, 16, 0, 500},
                        {10103, "1-3", 4, 2, 22, 0, 200},
                        {10105, "1-5", 9, 4, 26, 3, 1500},
                        {10201, "2-1", 19, 6, 36, 4, 13000},
                        {10206, "2-6", 30, 8, 43, 8, 7000},
                        {10302, "3-2", 41, 10, 49, 11, 12000},
                        {20101, "hard 1-1", 56, 13, 57, 15, 25000},
                        {20201, "hard 2-1", 71, 16, 63, 19, 18000},
                        {20301, "hard 3-1", 85, 19, 68, 22, 20000},
                        {30101, "hell 1-1", 98, 21, 73, 25, 51000},
                        {30106, "hell 1-6", 120, 23, 74, 27, 66000},
                        {30201, "hell 2-1", 130, 26, 79, 28, 60000},
                        {30301, "hell 3-1", 165, 30, 88, 30, 60000}};

struct Report {
    std::vector<Arrival> arrivals;
    std::map<int, StageTotals> stages;
    std::vector<Novelty> novelties;
    Totals totals;
};

template <class T>
void put(FILE* stream, const T& value) {
    std::fwrite(&value, sizeof value, 1, stream);
}
template <class T>
T taken(FILE* stream) {
    T value{};
    if (std::fread(&value, sizeof value, 1, stream) != 1) throw Error("A player has broken off");
    return value;
}

// Starts a simulated player in a process of his own, because a process has only one game world. Returns the pipe from
// which end() reads his report.
FILE* begin(uint64_t seed, float minutes, bool isCareless, Way way) {
    int report[2];
    if (pipe(report) != 0) throw Error("There is no way to another process");
    if (fork() == 0) {
        close(report[0]);
        DateTime::setClock(DateTime::localNow()); // stops the clock, which only Player advances
        const NewAccount isNew;
        Emulation device;
        Player player(device.player, fight, seed, isCareless, way);
        player.play(minutes);
        FILE* out = fdopen(report[1], "w");
        put(out, player.totals);
        put(out, player.arrivals.size());
        for (auto& arrival : player.arrivals) put(out, arrival);
        put(out, player.stages.size());
        for (auto& stage : player.stages) put(out, std::pair<int, StageTotals>(stage));
        put(out, player.novelties.size());
        for (auto& novelty : player.novelties) put(out, novelty);
        std::fflush(out);
        _exit(0);
    }
    close(report[1]);
    return fdopen(report[0], "r");
}

Report end(FILE* stream) {
    Report report{.totals = taken<Totals>(stream)};
    for (auto left = taken<size_t>(stream); left > 0; left--) report.arrivals.push_back(taken<Arrival>(stream));
    for (auto left = taken<size_t>(stream); left > 0; left--)
        report.stages.insert(taken<std::pair<int, StageTotals>>(stream));
    for (auto left = taken<size_t>(stream); left > 0; left--) report.novelties.push_back(taken<Novelty>(stream));
    std::fclose(stream);
    return report;
}

// Prints how many battles were fought and won in the story, the arena and so on, how long they took, and what they
// gave.
void printPastimes(const std::vector<Report>& players) {
    constexpr const char* names[] = {"story", "arena", "tower", "gems", "souls", "advent"};
    std::printf("              battles  won  minutes  gold/battle  exp/battle\n");
    for (size_t i = 0; i < std::size(names); i++) {
        PastimeTotals sum;
        for (auto& player : players) {
            const PastimeTotals& own = player.totals.pastimes[i];
            sum.battles += own.battles;
            sum.won += own.won;
            sum.minutes += own.minutes;
            sum.gold += own.gold;
            sum.exp += own.exp;
        }
        if (sum.battles == 0) continue;
        const auto battles = static_cast<double>(sum.battles), count = static_cast<double>(players.size());
        std::printf("%-12s %8.1f %3.0f%% %8.0f %12.0f %11.0f\n", names[i], battles / count, 100 * sum.won / battles,
                    static_cast<double>(sum.minutes) / count, static_cast<double>(sum.gold) / battles,
                    static_cast<double>(sum.exp) / battles);
    }
}

// Prints for each stage the tries, the seconds of a battle at normal speed, the party's lowest health in percent, and
// the percentage of battles in which the health fell below half.
void printStages(const std::vector<Report>& players) {
    std::printf("tries, seconds, lowest health, below half\n");
    for (int difficulty = 1; difficulty <= 3; difficulty++)
        for (int act = 1; act <= 3; act++) {
            std::printf("%s %d  ", difficulty == 1 ? "easy" : difficulty == 2 ? "hard" : "hell", act);
            for (int stage = 1; stage <= 8; stage++) {
                int count = 0;
                StageTotals sum;
                for (auto& player : players)
                    if (const auto own = player.stages.find(difficulty * 10000 + act * 100 + stage);
                        own != player.stages.end()) {
                        count++;
                        sum.tries += own->second.tries;
                        sum.seconds += own->second.seconds;
                        sum.lowestHealth += own->second.lowestHealth;
                        sum.dangers += own->second.dangers;
                    }
                const auto tries = static_cast<double>(sum.tries);
                if (count > 0)
                    std::printf("  %3.1f %3.0f %2.0f %2.0f", tries / count, static_cast<double>(sum.seconds) / tries,
                                100 * static_cast<double>(sum.lowestHealth) / tries, 100 * sum.dangers / tries);
            }
            std::printf("\n");
        }
}

// Prints for each act the percentage of battles after which gold was lacking for a promotion or for training.
void printShortages(const std::vector<Report>& players) {
    std::map<int, StageTotals> acts;
    for (auto& player : players)
        for (auto& [id, stage] : player.stages) {
            acts[id / 100].tries += stage.tries;
            acts[id / 100].shortages += stage.shortages;
        }
    std::printf("gold lacked for a star or for training:");
    for (auto& [act, sum] : acts)
        std::printf(" %d-%d %d%%,", act / 100, act % 100, 100 * sum.shortages / std::max(1, sum.tries));
    std::printf("   (difficulty-act, of all battles)\n");
}

std::string nameOf(int stage) {
    constexpr const char* difficulties[] = {"easy", "hard", "hell"};
    return format("{0} {1}-{2}", difficulties[stage / 10000 - 1], stage / 100 % 100, stage % 100);
}

// Prints the stages that some players did not win at the first try.
void printLosses(const std::vector<Report>& players) {
    std::map<int, std::pair<int, int>> losses; // by stage: players with several tries; maximum number of tries
    for (auto& player : players)
        for (auto& [id, stage] : player.stages)
            if (stage.tries > 1) {
                auto& [count, most] = losses[id];
                count++;
                most = std::max(most, stage.tries);
            }
    std::printf("lost at first, most tries:");
    for (auto& [id, loss] : losses) std::printf(" %s %d %d,", nameOf(id).c_str(), loss.first, loss.second);
    std::printf("\n");
}

// Returns the stage at which a player spent the most time between these minutes: "easy 1-5 (3 tries)". Empty: none.
std::string holdUp(const Report& player, float from, float until) {
    int stage = 0;
    float longest = 0;
    for (size_t i = 0; i < player.arrivals.size(); i++) {
        const float end = i + 1 < player.arrivals.size() ? player.arrivals[i + 1].minute : until;
        const float time = std::min(end, until) - std::max(player.arrivals[i].minute, from);
        if (time <= longest) continue;
        longest = time;
        stage = player.arrivals[i].stage;
    }
    if (stage == 0) return "";
    return format("{0} ({1} tries)", nameOf(stage), player.stages.at(stage).tries);
}

// Prints which new things most players see, and in which minute. Then prints each time span of more than ten minutes in
// which a player sees nothing new.
void printNovelties(const std::vector<Report>& players, int minutes) {
    std::map<std::string, std::vector<float>> seen;
    std::vector<std::string> waits;
    float longest = 0, sum = 0;
    for (auto& player : players) {
        float last = 0, pause = 0;
        std::string before = "the beginning";
        const auto wait = [&](float until) {
            if (until - last > 10)
                waits.push_back(format("{0} minutes after {1} (minute {2}), mostly at {3}", std::lround(until - last),
                                       before, std::lround(last), holdUp(player, last, until)));
            pause = std::max(pause, until - last);
            last = until;
        };
        for (auto& novelty : player.novelties) {
            seen[novelty.name].push_back(novelty.minute);
            wait(novelty.minute);
            before = novelty.name;
        }
        if (player.totals.stuckAt == 0) wait(static_cast<float>(minutes));
        longest = std::max(longest, pause);
        sum += pause;
    }
    std::vector<std::pair<float, std::string>> order;
    for (auto& [name, times] : seen)
        if (times.size() * 2 > players.size())
            order.emplace_back(std::accumulate(times.begin(), times.end(), 0.0f) / static_cast<float>(times.size()),
                               name);
    std::ranges::sort(order);
    std::printf("new:");
    for (auto& [minute, name] : order) std::printf(" %.0f %s,", static_cast<double>(minute), name.c_str());
    std::printf("\nlongest time without anything new: %.0f minutes on average, %.0f at most\n",
                static_cast<double>(sum) / static_cast<double>(players.size()), static_cast<double>(longest));
    for (auto& wait : waits) std::printf("    %s\n", wait.c_str());
}

void print(const std::vector<Report>& players, int minutes) {
    std::printf("                    minute     player      party      items           gold   (aims in brackets)\n");
    for (auto& aim : aims) {
        Arrival sum;
        float count = 0;
        for (auto& player : players)
            for (auto& arrival : player.arrivals) {
                if (arrival.stage != aim.stage) continue;
                count++;
                sum.minute += arrival.minute;
                sum.level += arrival.level;
                sum.partyLevel += arrival.partyLevel;
                sum.items += arrival.items;
                sum.gold += arrival.gold;
            }
        if (count == 0) continue;
        auto mean = [count](float all) { return static_cast<double>(all / count); };
        std::printf("%-9s %2.0f of %zu %4.0f (%3d) %3.0f (%2d) %4.0f (%2d) %4.0f (%2d) %7.0f (%5d)\n", aim.name,
                    static_cast<double>(count), players.size(), mean(sum.minute), aim.minute, mean(sum.level),
                    aim.level, mean(sum.partyLevel), aim.partyLevel, mean(sum.items), aim.items, mean(sum.gold),
                    aim.gold);
    }

    for (auto& player : players) {
        auto& all = player.totals;
        std::string remarks;
        if (all.aimless > 0) remarks += format(", {0} times without a task", all.aimless);
        if (all.stuckAt != 0) remarks += format(", stuck at {0}", all.stuckAt);
        std::printf(
            "%d battles, %d lost, %d visits, %d keys, %d summons, %d promotions, %d awakenings, %.0f gold earned, %.0f "
            "spent, arena tier %d, %d honour%s\n",
            all.battles, all.lost, all.sessions, all.keys, all.summons, all.promotions, all.awakenings,
            static_cast<double>(all.goldEarned), static_cast<double>(all.goldSpent), all.arenaTier, all.honour,
            remarks.c_str());
    }
    printPastimes(players);
    printStages(players);
    printShortages(players);
    printLosses(players);
    printNovelties(players, minutes);
}

} // namespace

int main(int count, char** arguments) try {
    Settings::areWritten = false;
    if (count > 1 && std::string_view(arguments[1]) == "ways") {
        compareWays({arguments + 2, arguments + count});
        return 0;
    }
    const int wanted = count > 1 ? toIntOr(arguments[1], 8) : 8;
    const int minutes = count > 2 ? toIntOr(arguments[2], 120) : 120;
    const size_t atOnce =
        count > 3 ? std::max(1, toIntOr(arguments[3], 1)) : std::max(1u, std::thread::hardware_concurrency());
    const std::string only = count > 4 ? arguments[4] : "both";
    const int first = count > 5 ? toIntOr(arguments[5], 1) : 1;
    const auto named = std::ranges::find(wayNames, only);
    const Way way = named != wayNames.end() ? static_cast<Way>(named - wayNames.begin()) : Way::Auto;
    loadBattles(10101, 10308);
    for (const bool isCareless : {false, true}) {
        if (only == (isCareless ? "careful" : "forgetful") || (way != Way::Auto && isCareless)) continue;
        std::vector<FILE*> playing;
        std::vector<Report> players;
        size_t ended = 0;
        for (int seed = first; seed < first + wanted; seed++) {
            // If enough players are running, waits until one has ended. The report stays in the pipe for end().
            if (playing.size() - ended == atOnce && wait(nullptr) > 0) ended++;
            playing.push_back(begin(static_cast<uint64_t>(seed), static_cast<float>(minutes), isCareless, way));
        }
        for (FILE* report : playing) players.push_back(end(report));
        while (wait(nullptr) > 0) {}
        std::printf("%s\n", isCareless ? "\nForgetful players" : "Careful players");
        print(players, minutes);
        std::fflush(stdout);
    }
} catch (const std::exception& error) {
    std::fprintf(stderr, "No progress to show: %s\n", error.what());
    return 1;
}
