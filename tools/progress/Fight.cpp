#include "tools/progress/Fight.h"

#include <sys/wait.h>
#include <unistd.h>

#include "client/battle/Skill.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.cpp" // this program has no other source for it

namespace game {

namespace {

// A player who leaves all to Auto but the soup that cures everybody: in the last zone he keeps it until most heroes are
// ill.
class SoupKeeper : public Component {
public:
    int lastZone = 1;

    void onFrame() override {
        const Battle* battle = Battle::Current();
        if (!battle || Battle::Zone < lastZone) return;
        int heroes = 0, ill = 0;
        Skill* soup = nullptr;
        for (auto& object : battle->Players()) {
            auto* unit = unitOf(object.get());
            if (!unit || unit->IsDead()) continue;
            heroes++;
            ill += unit->Has(EffectType::Venom) || unit->Has(EffectType::Bomb);
            for (auto& skill : unit->skills)
                if (skill->Target() == Skill::TargetType::Team && skill->TargetCount == 0 &&
                    skill->Status1_Type == EffectType::RemoveDebuff)
                    soup = skill.get();
        }
        if (ill * 2 <= heroes) seenSince = battleTime();
        if (!soup) return;
        constexpr float reaction = 0.7f;
        soup->Waiting = true;
        if (battleTime() - seenSince >= reaction && soup->EnoughCost() && soup->owner->CanUseSkill())
            soup->DoSkill(false);
    }

private:
    float seenSince = 0; // the last moment in which most heroes were well
};

} // namespace

static Outcome fightOn(BattleGround& ground, const WorldDungeonRewardData& stage, const Heroes& party,
                       const Outfit& outfit, const Heroes& opponents) {
    constexpr float longest = 600;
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
    return {!results.empty() && results.front() == Battle::WIN, seconds};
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
        fightOn(ground, stage, {party.begin(), party.begin() + 5}, {}, {});
        std::rotate(party.begin(), party.begin() + 5, party.end());
    }
}

Outcome fight(const WorldDungeonRewardData& stage, const Heroes& party, const Outfit& outfit, uint64_t dice,
              const Heroes& opponents, bool keepsSoup) {
    int way[2];
    if (pipe(way) != 0) throw Error("There is no way to another process");
    const pid_t process = fork();
    if (process == 0) {
        World::reset();
        auto& ground = // it ends with the process, without the time that cleaning up would take
            *new BattleGround(dice, stage.world, stage.act, stage.stage, stage.difficulty);
        if (keepsSoup) {
            auto& keeper = World::make("Player").add<SoupKeeper>();
            keeper.object().keep();
            keeper.lastZone = GameDataTable::Instance()
                                  .GetStageData(stage.world, stage.act, stage.stage, stage.difficulty)
                                  .back()
                                  ->Zone;
        }
        const Outcome outcome = fightOn(ground, stage, party, outfit, opponents);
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

REGISTER(SoupKeeper, Component) {}

} // namespace game
