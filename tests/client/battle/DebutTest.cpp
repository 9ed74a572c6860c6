#include "client/battle/blows/Debut.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <tuple>

#include <gtest/gtest.h>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/records/LobbyRecords.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"
#include "tests/client/model/TestUserData.h"

namespace game {
namespace {

// An average party must not kill a monster before it has cast a special skill that is new to the player.
TEST(Debut, ComesSoon) {
    const std::tuple<int, int, int> stages[] = {{1, 1, 16}, {1, 3, 22}, {1, 5, 26}, {2, 3, 38}, {3, 1, 48}, {3, 4, 50}};
    for (auto [act, stage, level] : stages) {
        SCOPED_TRACE(format("{0}-{1}", act, stage));
        BattleGround ground(1, WORLD_TYPE::DUNGEON, act, stage);
        PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
        for (int place = 0; const int hero : {1100, 73200, 3100, 28500})
            if (stage > 1 || place < 3) ground.heroOfLevel(hero, level, place++);
        std::optional<Debut::State> last; // stored, since the monster may die in the next step
        ground.screen->play = [&] {
            for (const Debut& debut : componentsOf<Debut>()) last = std::max(debut.Now(), last.value_or(debut.Now()));
        };
        ground.runStage(60);
        EXPECT_EQ(last, Debut::State::Shown);
        World::reset();
    }
}

// A monster that cannot get buffs must not cast the skill that makes it reflect damage, since nothing would happen.
TEST(Debut, NobodyPolishesHimselfInVain) {
    for (const int seed : {1, 2, 3}) {
        BattleGround ground(seed, WORLD_TYPE::DUNGEON, 2, 7);
        PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
        for (int place = 0; const int hero : {1100, 28500, 96400, 3100}) ground.realHero(hero, 2, 18, place++);
        int casts = 0;
        ground.screen->play = [&] {
            for (const Skill& skill : componentsOf<Skill>()) {
                const PlayerController* foe = skill.Owner();
                if (skill.Status1_Type != EffectType::DamageReflection || !foe || foe->object().tag() != names::Monster)
                    continue;
                if (!skill.inSkillAction || !skill.hasStruck || foe->IsDead()) continue;
                int left = 0; // living monsters; the last one loses DamageReflection
                eachUnit(names::Monster, [&](const PlayerController& other) { left += !other.IsDead(); });
                casts++;
                EXPECT_TRUE(left == 1 || foe->Has(EffectType::DamageReflection)) << seed;
            }
        };
        ground.runStage(120);
        EXPECT_GT(casts, 0);
        World::reset();
    }
}

// Each status below must reach a hero at least once, even if the player stuns all monsters every 2 seconds.
TEST(Debut, SurprisesWhoeverStopsEverything) {
    const std::tuple<int, int, const char*> stages[] = {
        {2, 1, "Ticket"}, {2, 5, "Echo"}, {2, 6, "Bubble"}, {2, 7, "Robbed"}, {3, 3, "Sheet"}};
    for (auto [act, stage, status] : stages) {
        SCOPED_TRACE(status);
        BattleGround ground(1, WORLD_TYPE::DUNGEON, act, stage);
        for (int place = 0; const int hero : {1100, 28500, 73200, 3100}) ground.heroOfLevel(hero, 40, place++);
        int felt = 0;
        ground.screen->play = [&] {
            for (Debut& debut : componentsOf<Debut>()) {
                PlayerController& foe = *unitOf(&debut.object());
                if (announcedBlow(foe) && debut.Now() == Debut::State::Waits) ADD_FAILURE() << "it has a sign";
                if (std::fmod(battleTime(), 2.0f) < 0.02f) foe.ActiveStatus(nullptr, EffectType::Stun, 1, 0.5f);
            }
            eachUnit(names::Player,
                     [&](const PlayerController& hero) { felt += hero.Has(toEnum<EffectType>(status)); });
        };
        ground.runStage(12);
        EXPECT_GT(felt, 0);
        World::reset();
    }
}

TEST(Debut, IsOverForWhoeverHasWonTheStage) {
    for (const bool isWon : {false, true}) {
        World::reset();
        BattleGround ground(1, WORLD_TYPE::DUNGEON, 2, 1);
        auto act = make<ActInfo>();
        act->stageInfos.set("1", make<StageInfo>(StageInfo{.clear = isWon}));
        TestUserData::make().worldInfos.set("DUNGEON_2_EASY", act);
        ground.realHero(1100, 6, 30, 0);
        bool isSeen = false;
        ground.screen->play = [&] {
            for ([[maybe_unused]] const Debut& debut : componentsOf<Debut>()) isSeen = true;
        };
        ground.runStage(5);
        EXPECT_EQ(isSeen, !isWon);
    }
}

} // namespace
} // namespace game
