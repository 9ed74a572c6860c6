#include "tools/progress/Fight.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>

#include "client/battle/BlowOnAll.h"
#include "client/battle/Skill.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.cpp" // this program has no other source for it

namespace game {

namespace {

// A player who leaves all to Auto. One who steers keeps the soup that cures everybody as long as a foe can strike the whole
// party, until most heroes suffer from the blow.
class Watcher {
public:
    explicit Watcher(bool steers) : steers(steers) {}

    float lowestHealth = 1;

    void operator()() {
        float health = 0, full = 0;
        Skill* soup = nullptr;
        eachOf(Battle::Current()->Players(), [&](PlayerController& hero) {
            health += static_cast<float>(hero.characterInfo->HP);
            full += static_cast<float>(hero.characterInfo->HPMaximum);
            if (Skill* found = skillOf(hero, curesAll)) soup = found;
        });
        if (full > 0) lowestHealth = std::min(lowestHealth, health / full);
        if (steers && soup) Steer(*soup);
    }

private:
    static void eachOf(const std::vector<Ref<Object>>& units, const std::function<void(PlayerController&)>& f) {
        for (auto& object : units)
            if (auto* unit = unitOf(object.get()); unit && unit->characterInfo) f(*unit);
    }
    static Skill* skillOf(const PlayerController& unit, bool (*fits)(const Skill&)) {
        if (unit.IsDead()) return nullptr;
        const auto found = std::ranges::find_if(unit.skills, [fits](auto& skill) { return skill && fits(*skill); });
        return found == unit.skills.end() ? nullptr : found->get();
    }

    void Steer(Skill& soup) {
        const Skill* blow = nullptr;
        eachOf(Battle::Current()->Monsters(), [&](PlayerController& foe) {
            const Skill* found = skillOf(foe, strikesAll);
            if (found && found->Status1_Type != EffectType::None) blow = found;
        });
        soup.Waiting = blow != nullptr;
        if (!blow) return;
        int heroes = 0, ill = 0;
        eachOf(Battle::Current()->Players(), [&](PlayerController& hero) {
            heroes += !hero.IsDead();
            ill += !hero.IsDead() && hero.Has(blow->Status1_Type);
        });
        constexpr float reaction = 0.7f;
        if (ill * 2 <= heroes) wellUntil = battleTime();
        if (battleTime() - wellUntil >= reaction && soup.EnoughCost() && soup.owner->CanUseSkill()) soup.DoSkill(false);
    }

    const bool steers;
    float wellUntil = 0; // the last moment in which most heroes were well
};

} // namespace

static Outcome fightOn(BattleGround& ground, const WorldDungeonRewardData& stage, const Heroes& party,
                       const Outfit& outfit, const Heroes& opponents, bool steers) {
    constexpr float longest = 600;
    Watcher watcher(steers);
    ground.screen->play = std::ref(watcher);
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(stage.world), 1);
    for (int place = 0; auto& member : party) {
        auto hero = make<CharacterInformation>(*member);
        hero->id = place + 1;
        hero->ITEMS = outfit.items;
        hero->RUNES = outfit.runes;
        ground.loadHero(*hero);
        EnterStageScript::BuildHero(ground.entry.LoadedPrefabs, hero, place == 0, place, 0);
        place++;
    }
    for (auto& opponent : opponents) ground.oppose(opponent);
    const float seconds = opponents.empty() ? ground.runStage(longest) : ground.run(ground.begin(), longest, 30);
    const auto& results = ground.screen->results;
    return {!results.empty() && results.front() == Battle::WIN, seconds, watcher.lowestHealth};
}

void loadBattles() {
    Heroes party;
    std::vector<WorldDungeonRewardData> stages;
    {
        Emulation device;
        const auto& tables = GameDataTable::Instance();
        for (auto& hero : tables.GetHeroInfos())
            if (hero->Appearance && hero->Job < JOB_TYPE::Boss)
                party.push_back(BattleGround::recordOf(hero->vnum, 6, 30));
        for (auto& row : tables.GetDungeonInfos(WORLD_TYPE::DUNGEON))
            if (row.difficulty == DUNGEON_DIFFICULTY::EASY) stages.push_back(row);
    }
    for (auto& stage : stages) {
        BattleGround ground(1, stage.world, stage.act, stage.stage, stage.difficulty);
        fightOn(ground, stage, {party.begin(), party.begin() + 5}, {}, {}, false);
        std::rotate(party.begin(), party.begin() + 5, party.end());
    }
}

Outcome fight(const WorldDungeonRewardData& stage, const Heroes& party, const Outfit& outfit, uint64_t dice,
              const Heroes& opponents, bool steers) {
    int way[2];
    if (pipe(way) != 0) throw Error("There is no way to another process");
    const pid_t process = fork();
    if (process == 0) {
        World::reset();
        auto& ground = // it ends with the process, without the time that cleaning up would take
            *new BattleGround(dice, stage.world, stage.act, stage.stage, stage.difficulty);
        const Outcome outcome = fightOn(ground, stage, party, outfit, opponents, steers);
        _exit(write(way[1], &outcome, sizeof outcome) == sizeof outcome ? 0 : 1);
    }
    close(way[1]);
    Outcome outcome;
    const bool isTold = read(way[0], &outcome, sizeof outcome) == sizeof outcome;
    close(way[0]);
    waitpid(process, nullptr, 0);
    if (!isTold) throw Error(format("The battle {0}-{1} has broken off", stage.act, stage.stage));
    return outcome;
}

} // namespace game
