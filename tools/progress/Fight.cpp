#include "tools/progress/Fight.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <map>
#include <optional>
#include <utility>

#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/skills/Skill_Strikes.h"
#include "client/battle/statuses/HitInfo.h"
#include "client/battle/statuses/Modifier.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/model/Tutorial.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/base/Number.h"
#include "tests/client/battle/BattleGround.cpp" // the .cpp file, since this program isn't linked with the tests

namespace game {

// Measures how quickly a hero loses the last half of his health.
class LastHalf {
public:
    // Call it in each step. Returns a value only in the step in which the hero dies.
    std::optional<Death> Watch(PlayerController& hero) {
        const int health = std::max(0, hero.HP());
        if (hero.HPRate() >= 0.5f) {
            begun = battleTime();
            blows = 0;
        }
        if (health < before) blows++;
        before = health;
        if (std::exchange(isDead, hero.IsDead()) || !isDead) return {};
        return Death{battleTime() - begun, blows};
    }

private:
    int before = 0, blows = 0;
    float begun = 0; // battle time at which the hero's health fell below half
    bool isDead = false;
};

// Whether a sign or a circle on the ground shows players that the skill is coming.
static bool isAnnounced(const Skill& blow) {
    const auto* strikes = dynamic_cast<const Skill_Strikes*>(&blow);
    return blow.Certain || canBeSpoilt(blow) || (strikes && strikes->LeavesTime());
}

// Adds up the health that a hero loses: from hits without a warning in `other`, from everything else in `announced`.
struct Losses : Modifier {
    float announced = 0, other = 0; // shares of the hero's full health
    float unannouncedAt = -1; // battle time of the last hit if it was not announced, otherwise -1

    HitInfo OnHit(PlayerController&, HitInfo hit) override {
        unannouncedAt = hit.Attacker && !IsAnnounced(hit) ? battleTime() : -1;
        return hit;
    }
    int Damage(PlayerController& hero, int damage) override {
        const auto taken = static_cast<float>(std::min(damage, hero.HP()));
        (unannouncedAt == battleTime() ? other : announced) +=
            taken / static_cast<float>(hero.characterInfo->HPMaximum);
        return damage;
    }

private:
    static bool IsAnnounced(const HitInfo& hit) {
        // A skill's hit with ExtraParam 0 is an exploding bomb, which an icon over the hero has announced.
        if (hit.bSkill && hit.ExtraParam == 0) return true;
        return std::ranges::any_of(hit.Attacker->object().all<Skill>(), [&](const Skill* skill) {
            return hit.bSkill && static_cast<int>(skill->id()) == hit.ExtraParam && isAnnounced(*skill);
        });
    }
};

// Called in each step of a battle: updates the outcome, then lets the simulated player touch the screen.
class Watcher {
public:
    explicit Watcher(Way way) : hand(way) {}

    Outcome outcome;

    void operator()() {
        float health = 0, full = 0;
        outcome.dead = 0;
        float announced = 0, other = 0;
        int heroes = 0;
        for (auto& object : Battle::Current()->Players()) {
            PlayerController* hero = unitOf(object.get());
            if (!hero || !hero->characterInfo || hero->summon_Hero) continue;
            health += static_cast<float>(std::max(0, hero->HP()));
            full += static_cast<float>(hero->characterInfo->HPMaximum);
            outcome.weakest = std::clamp(hero->HPRate(), 0.0f, outcome.weakest);
            outcome.dead += hero->IsDead();
            const auto position = static_cast<size_t>(hero->characterInfo->PLACE_INDEX);
            if (position >= lastHalves.size()) continue;
            if (!losses[position]) hero->AddModifier(losses[position] = make<Losses>());
            announced += losses[position]->announced;
            other += losses[position]->other;
            heroes++;
            if (const auto death = lastHalves[position].Watch(*hero)) outcome.deaths[position] = *death;
            const float rate = clamp01(hero->HPRate());
            outcome.strongestHit = std::max(outcome.strongestHit, std::exchange(rates[position], rate) - rate);
        }
        if (outcome.healsOne == 0) MeasureHeals();
        CountTricks();
        FollowWave();
        FollowBoss();
        if (full > 0) outcome.lowestHealth = std::min(outcome.lowestHealth, health / full);
        outcome.announcedLoss = announced / static_cast<float>(std::max(1, heroes));
        outcome.otherLoss = other / static_cast<float>(std::max(1, heroes));
        hand();
    }

private:
    void FollowWave() {
        const float now = battleTime(), step = std::max(0.0f, now - std::exchange(last, now));
        const Battle& battle = *Battle::Current();
        const auto number = static_cast<size_t>(2 * Battle::Zone - (battle.IsFirstWave() ? 2 : 1));
        if (number >= outcome.waves.size()) return;
        WaveCourse& wave = outcome.waves[number];
        int foes = 0;
        eachAlive(battle.Monsters(), [&](PlayerController&) { foes++; });
        if (foes > 0) wave.seconds += step;
        if (foes == 1) wave.single += step;
        eachAlive(battle.Players(), [&](PlayerController& hero) {
            if (!hero.summon_Hero) wave.weakest = std::min(wave.weakest, hero.HPRate());
        });
    }

    void FollowBoss() {
        eachAlive(Battle::Current()->Monsters(), [&](PlayerController& foe) {
            if (!foe.Boss || !foe.InGround()) return;
            if (bossSince < 0) bossSince = battleTime();
            outcome.bossSeconds = battleTime() - bossSince;
            for (const Skill* skill : foe.object().all<Skill>()) {
                if (!isAnnounced(*skill) || !skill->hasStruck || skill->castAt <= bossActedAt) continue;
                bossActedAt = skill->castAt;
                outcome.bossSkills++;
            }
        });
    }

    void MeasureHeals() {
        std::vector<PlayerController*> heroes;
        eachAlive(Battle::Current()->Players(), [&](PlayerController& hero) { heroes.push_back(&hero); });
        for (PlayerController* healer : heroes)
            for (auto& skill : healer->skills) {
                if (!skill || skill->Target() != Skill::TargetType::Team || !healer->bHealer()) continue;
                float& given = skill->TargetCount == 1 ? outcome.healsOne : outcome.healsAll;
                float sum = 0;
                for (const PlayerController* hero : heroes)
                    sum += skill->GetAmount(hero) / static_cast<float>(hero->characterInfo->HPMaximum);
                given = std::max(given, sum / static_cast<float>(heroes.size()));
            }
    }

    void CountTricks() {
        for (const Debut& debut : componentsOf<Debut>()) known[&debut] = debut.Now();
        const auto count = [&](Debut::State state) {
            return static_cast<int>(std::ranges::count(known, state, [](auto& trick) { return trick.second; }));
        };
        outcome.tricks = static_cast<int>(known.size());
        outcome.seen = count(Debut::State::Shown);
        outcome.stopped = count(Debut::State::Stopped);
    }

    Hand hand;
    float last = 0; // battle time of the previous step
    float bossSince = -1; // battle time at which the boss arrived; -1: no boss yet
    float bossActedAt = 0;
    std::map<const Debut*, Debut::State> known;
    std::array<LastHalf, 5> lastHalves;
    std::array<Shared<Losses>, 5> losses;
    std::array<float, 5> rates{}; // health in the previous step, from 0 to 1
};

// `isInTutorials`: no hero can die, since the player has not finished the first tutorials.
static Outcome fightOn(BattleGround& ground, const WorldDungeonRewardData& stage, const Heroes& party,
                       const Outfit& outfit, const Heroes& opponents, Way way, bool isInTutorials) {
    constexpr float longest = 600;
    Watcher watcher(way);
    Tutorial::isInTutorials = [=] { return isInTutorials; };
    ground.screen->play = std::ref(watcher);
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(stage.world), way == Way::Auto);
    for (int position = 0; auto& member : party) {
        auto hero = make<CharacterInformation>(*member);
        hero->id = position + 1;
        hero->ITEMS = outfit.items;
        hero->RUNES = outfit.runes;
        ground.loadHero(*hero);
        EnterStageScript::BuildHero(ground.entry.LoadedPrefabs, hero, position == 0, position, 0);
        position++;
    }
    for (auto& opponent : opponents) ground.oppose(opponent);
    watcher.outcome.seconds = opponents.empty() ? ground.runStage(longest) : ground.run(ground.begin(), longest, 30);
    const auto& results = ground.screen->results;
    watcher.outcome.isWon = !results.empty() && results.front() == Battle::WIN;
    return watcher.outcome;
}

void loadBattles(int from, int until) {
    Heroes party;
    std::vector<WorldDungeonRewardData> stages;
    {
        Emulation device;
        const auto& tables = GameDataTable::Instance();
        for (auto& hero : tables.GetHeroInfos())
            if (hero->Appearance && hero->Job < JOB_TYPE::Boss)
                party.push_back(BattleGround::recordOf(hero->vnum, 6, 30));
        for (auto& row : tables.GetDungeonInfos(WORLD_TYPE::DUNGEON))
            if (row.id >= from && row.id <= until) stages.push_back(row);
    }
    if (std::ranges::find(stages, until, &WorldDungeonRewardData::id) == stages.end())
        throw Error("the road has no such stages. \"ways 1-1 1-8\" compares those of the first act");
    for (auto& stage : stages) {
        BattleGround ground(1, stage.world, stage.act, stage.stage, stage.difficulty);
        fightOn(ground, stage, {party.begin(), party.begin() + 5}, {}, {}, Way::Auto, false);
        std::rotate(party.begin(), party.begin() + 5, party.end());
    }
}

Outcome fight(const WorldDungeonRewardData& stage, const Heroes& party, const Outfit& outfit, uint64_t seed,
              const Heroes& opponents, Way way) {
    const bool isInTutorials = Tutorial::IsInTutorials(); // read here, since the battle runs with another account
    int answer[2];
    if (pipe(answer) != 0) throw Error("There is no way to another process");
    const pid_t process = fork();
    if (process == 0) {
        World::reset();
        // Never deleted: the process ends after the battle, and cleaning up would only take time.
        auto& ground = *new BattleGround(seed, stage.world, stage.act, stage.stage, stage.difficulty);
        const Outcome outcome = fightOn(ground, stage, party, outfit, opponents, way, isInTutorials);
        _exit(write(answer[1], &outcome, sizeof outcome) == sizeof outcome ? 0 : 1);
    }
    close(answer[1]);
    Outcome outcome;
    const bool hasAnswered = read(answer[0], &outcome, sizeof outcome) == sizeof outcome;
    close(answer[0]);
    waitpid(process, nullptr, 0);
    if (!hasAnswered) throw Error(format("The battle {0}-{1} has broken off", stage.act, stage.stage));
    return outcome;
}

} // namespace game
