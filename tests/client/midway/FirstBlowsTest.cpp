// On the first visit to a stage, the party must have a skill ready in time for the first attack that can be stopped.
#include <algorithm>
#include <map>
#include <optional>

#include <gtest/gtest.h>

#include "client/battle/Skill.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/signs/UnitSign.h"
#include "client/model/Tutorial.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"
#include "tests/client/emulation/NewAccount.h"
#include "tools/progress/Player.h"

namespace game {
namespace {

struct Visit {
    WorldDungeonRewardData stage;
    Heroes party;
    Outfit outfit;
};

// Returns all stages of the story up to 3-8, each with the party and the equipment that a simulated player has there.
std::vector<Visit> allStages() {
    constexpr int last = 10308;
    std::vector<Visit> visits;
    const NewAccount isNew;
    Emulation device;
    const auto win = [&](const WorldDungeonRewardData& stage, const Heroes& party, const Outfit& outfit, uint64_t,
                         const Heroes&, Way) {
        if (stage.world == WORLD_TYPE::DUNGEON) {
            visits.push_back({stage, {}, outfit});
            for (auto& hero : party) visits.back().party.push_back(make<CharacterInformation>(*hero));
        }
        return Outcome{.isWon = true, .seconds = 60};
    };
    Player(device.player, win, 1).playUntil(last);
    return visits;
}

// Plays like a beginner: casts every ready skill until an enemy shows the icon of an attack that can be stopped. Then
// the player needs a moment to react, and casts a skill that stops the attack.
class Newcomer {
public:
    explicit Newcomer(const TestScreen& screen) : screen(screen) {}

    std::optional<bool> hasStopped; // whether the player has stopped an attack; null: not decided yet

    void operator()() {
        constexpr float reaction = 1.2f, longest = 6; // seconds
        if (hasStopped) return;
        if (!enemy) return LookOut();
        if (screen.stops > stopsBefore || (hasAnswered && enemy->IsDead())) hasStopped = true;
        else if (enemy->IsDead()) enemy = nullptr;
        else if (battleTime() > shownAt + longest) hasStopped = false;
        else if (!hasAnswered && battleTime() >= shownAt + reaction) Answer();
    }

private:
    void LookOut() {
        eachAlive(Battle::Current()->Monsters(), [&](PlayerController& one) {
            if (!enemy && std::ranges::any_of(UnitSign::Of(one), &UnitSign::canBeStopped)) enemy = one;
        });
        shownAt = battleTime();
        stopsBefore = screen.stops;
        if (!enemy) CastAll();
    }
    static void CastAll() {
        eachAlive(Battle::Current()->Players(), [](PlayerController& hero) {
            for (auto& skill : hero.skills)
                if (skill && skill->isEnabled()) skill->DoSkill(true);
        });
    }
    void Answer() {
        eachAlive(Battle::Current()->Players(), [&](PlayerController& hero) {
            for (auto& skill : hero.skills) {
                if (hasAnswered || !skill || !skill->isEnabled() || !skill->EnoughCost() || !hero.CanUseSkill())
                    continue;
                if (!wouldStop(*skill, *enemy)) continue;
                skill->SelectedSkillInteraction({&enemy->object()});
                hasAnswered = true;
            }
        });
    }

    const TestScreen& screen;
    int stopsBefore = 0;
    Ref<PlayerController> enemy;
    float shownAt = 0; // battle time at which the enemy announced the attack
    bool hasAnswered = false;
};

TEST(TheFirstBlowOfAStage, CanBeStoppedByWhoeverSeesItsSign) {
    int blows = 0, stopped = 0;
    for (auto& [stage, party, outfit] : allStages()) {
        SCOPED_TRACE(format("{0}-{1}", stage.act, stage.stage));
        World::reset();
        BattleGround ground(1, stage.world, stage.act, stage.stage);
        Tutorial::isInTutorials = [] { return true; }; // during the tutorial heroes cannot die
        PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(stage.world), 0);
        for (int place = 0; auto& hero : party) {
            hero->ITEMS = outfit.items;
            hero->RUNES = outfit.runes;
            ground.realHero(hero, place++);
        }
        Newcomer player(*ground.screen);
        ground.screen->play = std::ref(player);
        ground.runStage(1);
        for (int frame = 0; frame < 90 * 30 && !player.hasStopped && ground.screen->results.empty(); frame++)
            World::frame(1.0 / 30);
        blows += player.hasStopped.has_value();
        stopped += player.hasStopped.value_or(false);
    }
    EXPECT_GT(blows, 10);
    // One attack may succeed: its counter can be on cooldown, since the player cast it just before the icon appeared.
    EXPECT_GE(stopped, blows - 1);
}

} // namespace
} // namespace game
