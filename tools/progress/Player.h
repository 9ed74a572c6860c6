#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "client/data/Stages.h"
#include "engine/base/Random.h"
#include "tests/client/emulation/Emulation.h"
#include "tools/progress/Fight.h"

namespace game {

// What a player has when he comes to a stage for the first time.
struct Arrival {
    int stage = 0; // its id
    float minute = 0;
    float level = 0, partyLevel = 0, items = 0, gold = 0;
};
// Something that he has not seen before: a scene, a feature, an act, a star, an awakening.
struct Novelty {
    float minute = 0;
    char name[28] = {};
};
enum class Pastime { Story, Arena, Tower, Gems, Souls, Advent, count };
struct PastimeTotals {
    int battles = 0, won = 0;
    float minutes = 0, gold = 0, exp = 0; // exp: for each hero
};
struct StageTotals {
    int tries = 0;
    float seconds = 0; // of all of them, at the usual speed
    float lowestHealth = 0; // the sum of their worst moments
    int dangers = 0; // in which the party fell below half of its health
    int shortages = 0; // after which gold lacked for a star or for training
};
struct Totals {
    int battles = 0, lost = 0, sessions = 1, summons = 0, promotions = 0, awakenings = 0, keys = 0;
    float goldEarned = 0, goldSpent = 0;
    int aimless = 0; // battles after which the list of tasks named no next goal of the story
    int stuckAt = 0; // the id of a stage that he has given up; 0: none
    std::array<PastimeTotals, static_cast<size_t>(Pastime::count)> pastimes;
    int arenaTier = 0, honour = 0;
};

// Plays as ordinary people do: the party that the screen proposes, better things on, spare ones into the weakest hero, after
// two defeats an easier stage. All that he has comes from the emulated account, which begins with him: a NewAccount must
// exist. A careless player never notices half of his gifts: tasks, letters, invitations, things and food. The lessons show him
// theirs.
class Player {
public:
    // fight() of Fight.h fights each battle.
    using Fighting = std::function<decltype(fight)>;
    Player(UserDataManagerStandalone& user, Fighting fighting, uint64_t dice, bool isCareless = false,
           Way way = Way::Auto);
    void play(float minutes);
    void playUntil(int stage); // until he has won it; its id

    std::vector<Arrival> arrivals;
    std::map<int, StageTotals> stages; // of the story
    std::vector<Novelty> novelties;
    Totals totals;

private:
    using Hero = Shared<CharacterInformation>;

    WorldDungeonRewardData nextStage() const;
    void playNextStage();
    bool fightStage(const WorldDungeonRewardData& stage);
    Outcome enterAndFight(const WorldDungeonRewardData& stage, Pastime pastime);
    void note(Pastime pastime, const Outcome& outcome, int gold, int exp);
    void waitForKeys(int needed);
    WorldDungeonRewardData easierThan(const WorldDungeonRewardData& stage, int steps) const;
    WorldDungeonRewardData gemStage() const; // with gems for the next awakening; none: act 0
    void arrive(const WorldDungeonRewardData& stage);
    void watch(const WorldDungeonRewardData& stage, SCENE_TYPE type);

    void spendTickets(); // on all pastimes that are open
    void climb(WORLD_TYPE world, Pastime pastime, int tickets);
    void visitArena(int tickets);
    void visitPeddler();

    void see(const std::string& name); // something new, if it is
    void lookAround(); // what has opened, and who has grown
    void learn(int stage); // what the lesson after it lets everybody do
    enum class Gift { Task, Mission, Letter, Thing, Rune, Hero, Invitation, Goods };
    bool notices(Gift kind, int64_t id);
    void heedAdvice();

    void grow(); // all of the following
    void collect(); // letters, tasks and chests
    void summon();
    void equip();
    std::pair<int, Hero> bestWearer(const NewItemInformation& item) const; // how much better it is than what he wears
    void wearRunes();
    void train();
    void promote();
    void awaken();
    std::vector<Hero> party() const; // the best one first
    std::vector<Hero> spare(); // who is not needed, slimes first
    int wornItems() const;
    void pass(double seconds);

    UserDataManagerStandalone& user;
    RequestRunner device{user};
    const Fighting fighting;
    int lostInARow = 0;
    bool lacksGold = false; // for a star or for training
    float minute = 0;
    double untilKey = 0; // seconds
    const bool isCareless;
    const Way way; // of fighting
    Random mind; // not the dice of the game
    std::map<std::pair<Gift, int64_t>, bool> noticed;
    int64_t lastInvitation = 0, lastGoods = 0;
    std::map<SUMMON_TYPE, int> leftInvitations; // that he has not noticed
};

} // namespace game
