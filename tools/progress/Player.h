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
    int stage = 0; // the stage's id
    float minute = 0;
    float level = 0, partyLevel = 0, items = 0, gold = 0;
};
// Something that the player sees for the first time: a scene, a feature, an act, a hero's next star, an awakening.
struct Novelty {
    float minute = 0;
    char name[28] = {};
};
enum class Pastime { Story, Arena, Tower, Gems, Souls, Advent, count };
struct PastimeTotals {
    int battles = 0, won = 0;
    float minutes = 0, gold = 0, exp = 0; // exp: experience for each hero of the party
};
struct StageTotals {
    int tries = 0;
    float seconds = 0; // of all tries, at normal speed
    float lowestHealth = 0; // sum over all tries of the party's lowest health, each from 0 to 1
    int dangers = 0; // tries in which the party's health fell below half
    int shortages = 0; // tries after which gold was lacking for a promotion or for training
};
struct Totals {
    int battles = 0, lost = 0, sessions = 1, summons = 0, promotions = 0, awakenings = 0, keys = 0;
    float goldEarned = 0, goldSpent = 0;
    int aimless = 0; // how often the list of tasks had no open task of the story
    int stuckAt = 0; // id of the stage that the player has given up after too many tries; 0: none
    std::array<PastimeTotals, static_cast<size_t>(Pastime::count)> pastimes;
    int arenaTier = 0, honour = 0;
};

// A simulated player, who plays the story as ordinary people do: he takes the party that the party screen proposes,
// puts on better items, trains the weakest hero with spare heroes, and tries an easier stage after two defeats. A
// careless player overlooks half of his gifts, such as letters, items and rewards of tasks, except those that the
// tutorial shows him. Declare a NewAccount before a Player, so that he begins without progress.
class Player {
public:
    // Fights one battle and returns its outcome, as fight() in Fight.h does. Tests pass a function that always wins.
    using Fighting = std::function<decltype(fight)>;
    Player(UserDataManagerStandalone& user, Fighting fighting, uint64_t seed, bool isCareless = false,
           Way way = Way::Auto);
    void play(float minutes);
    void playUntil(int stage); // returns when the player has won this stage, or has given up

    std::vector<Arrival> arrivals;
    std::map<int, StageTotals> stages; // by the stage's id; only stages of the story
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
    // Returns a stage that gives gems for the next awakening. Its act is 0 if the player has enough gems.
    WorldDungeonRewardData gemStage() const;
    void arrive(const WorldDungeonRewardData& stage);
    void watch(const WorldDungeonRewardData& stage, SCENE_TYPE type);

    void spendTickets(); // fights in the arena and in all open dungeons
    void climb(WORLD_TYPE world, Pastime pastime, int tickets);
    void visitArena(int tickets);
    void visitPeddler();

    void see(const std::string& name); // adds the name to `novelties` when the player sees it for the first time
    void lookAround(); // notes new features, stars, awakenings and kinds of items
    void learn(int stage); // does what the tutorial asks of every player after this stage
    enum class Gift { Task, Mission, Letter, Item, Rune, Hero, Invitation, Goods };
    bool notices(Gift kind, int64_t id);
    void heedAdvice();

    void grow(); // collects all gifts, and spends them on the heroes
    void collect(); // takes letters, and the rewards of tasks and chapters
    void summon();
    void equip();
    // Returns the hero who gains most by wearing the item, and his gain. At 0 or less, nobody should wear it.
    std::pair<int, Hero> bestWearer(const NewItemInformation& item) const;
    void wearRunes();
    void train();
    void promote();
    void awaken();
    std::vector<Hero> party() const; // the highest level first
    std::vector<Hero> spare(); // heroes outside of the party, first those who only serve to train others
    int wornItems() const;
    void pass(double seconds);

    UserDataManagerStandalone& user;
    RequestRunner device{user};
    const Fighting fighting;
    int lostInARow = 0;
    bool lacksGold = false; // the player could not pay for a promotion or for training
    float minute = 0;
    double sinceKey = 0; // seconds since the last key was refilled
    const bool isCareless;
    const Way way; // how the player fights
    Random mind; // decides which gifts a careless player overlooks
    std::map<std::pair<Gift, int64_t>, bool> noticed;
    int64_t lastInvitation = 0, lastGoods = 0;
    std::map<SUMMON_TYPE, int> missedInvitations; // number of heroes whom the player has forgotten to summon
};

} // namespace game
