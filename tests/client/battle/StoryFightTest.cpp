// In a fight of the story, the player has time to see a danger and to react.
#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <tuple>

#include <gtest/gtest.h>

#include "client/battle/Skill.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/blows/Debut.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/Trouble.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// Fights a real stage. The test's function `play` is called in each physics step.
struct StoryFight : testing::Test {
    static constexpr int knight = 1100, healer = 3100, archer = 11100;

    BattleGround ground{1, WORLD_TYPE::DUNGEON, 1, 6};

    void fight(float seconds, std::function<void()> play) {
        ground.screen->play = std::move(play);
        for (int place = 0; int number : {healer, knight, archer}) ground.realHero(number, 4, 20, place++);
        ground.runStage(seconds);
    }
    static PlayerController& hero(int number) {
        for (auto& object : Battle::Current()->Players())
            if (PlayerController* unit = unitOf(object.get()); unit && unit->characterInfo->No == number) return *unit;
        throw Error("He is not there");
    }
    static void strike(PlayerController& unit, int damage) {
        HitInfo hit(nullptr, &unit, damage);
        hit.IgnoreDefPoint = true;
        unit.object().send("OnHit", hit);
    }
};

TEST_F(StoryFight, NumbersTellWhatAFoeLoses) {
    std::vector<std::string> numbers;
    fight(5, [&] {
        PlayerController& foe = *unitOf(Battle::Current()->Monsters().at(0).get());
        if (!numbers.empty() || battleTime() < 1) return;
        const int health = foe.HP(), honey = health / 4;
        foe.ActiveStatus(foe, EffectType::InvincibilityHealth, static_cast<float>(honey), 9);
        ground.screen->damage.clear();
        strike(foe, health / 2);
        EXPECT_EQ(foe.HP(), health - health / 2 + honey);
        numbers = ground.screen->damage;
        EXPECT_NE(numbers.at(0).find(format(" {0} ", health / 2 - honey)), std::string::npos);
    });
    EXPECT_EQ(numbers.size(), 1u);
}

// If two slimes announced bubbles at the same time, players could not see which slime will catch which hero.
TEST(FountainFight, OneBubbleIsAnnouncedAfterTheOther) {
    BattleGround ground(1, WORLD_TYPE::DUNGEON, 2, 6);
    Battle::Zone = 2;
    int most = 0;
    std::set<const PlayerController*> blowers;
    ground.screen->play = [&] {
        int now = 0;
        eachUnit(names::Monster, [&](const PlayerController& foe) {
            const Skill* blow = foe.IsKeptFromSkills() ? nullptr : announcedBlow(foe);
            if (!blow || !endsByHand(*blow) || !foe.object().component<AI_Base>()->Notice().IsGiven(*blow)) return;
            blowers.insert(&foe);
            now++;
        });
        most = std::max(most, now);
    };
    for (int place = 0; int number : {3100, 1100, 11100}) ground.realHero(number, 5, 40, place++);
    ground.runStage(15);
    EXPECT_EQ(most, 1);
    EXPECT_EQ(blowers.size(), 2u);
}

// At every level, a heal must give back a useful share of a hero's health, but not most of it.
TEST(Heals, AreFelt) {
    for (const int level : {16, 36, 61, 91}) {
        World::reset();
        BattleGround ground;
        PlayerController& patient = ground.heroOfLevel(1100, level, 0);
        for (int place = 1; const int number : {3100, 29500, 39500, 90100}) {
            PlayerController& healer = ground.heroOfLevel(number, level, place++);
            auto* heal = healer.object().component<Skill>();
            const float share = heal->GetAmount(&patient) / static_cast<float>(patient.characterInfo->HPMaximum);
            EXPECT_GT(share, 0.14f) << number << " of level " << level;
            EXPECT_LT(share, 0.4f) << number << " of level " << level;
        }
    }
}

TEST_F(StoryFight, ChosenHelpArrives) {
    bool isCalled = false, isHealed = false;
    fight(40, [&] {
        PlayerController &friendInNeed = hero(archer), &cook = hero(healer);
        if (isHealed || battleTime() < 1) return;
        if (!std::exchange(isCalled, true)) {
            friendInNeed.characterInfo->HP = 1;
            for (auto& skill : cook.skills)
                if (skill->Interaction == Skill::InteractionType::Character &&
                    skill->Target() == Skill::TargetType::Team) {
                    skill->ForceMaxSkillCost();
                    skill->SelectedSkillInteraction({&friendInNeed.object()});
                }
        }
        isHealed = friendInNeed.HP() > 1;
        if (!isHealed) strike(friendInNeed, 100000);
        ASSERT_FALSE(friendInNeed.IsDead());
    });
    EXPECT_TRUE(isHealed);
}

// The knight must go to the front, and the healer stay behind him. The archer must stay where the player has sent him.
TEST_F(StoryFight, BetweenWavesFightersGoToTheFront) {
    const Vector3 chosen{-3, 0, -2.5f};
    size_t first = 0; // number of monsters in the first wave
    bool isSent = false, isSeen = false;
    fight(90, [&] {
        Battle& battle = *Battle::Current();
        std::vector<PlayerController*> coming, here;
        eachAlive(battle.Monsters(), [&](PlayerController& foe) {
            foe.characterInfo->HP = std::min(foe.characterInfo->HP, 50);
            (foe.InGround() && foe.StateName() != "FirstGoInside" ? here : coming).push_back(&foe);
        });
        if (first == 0) first = battle.Monsters().size();
        if (battle.Monsters().size() > first && here.empty() && !coming.empty() && !std::exchange(isSent, true))
            sendTo(hero(archer), chosen);
        if (!isSent || here.empty() || std::exchange(isSeen, true)) return;
        const auto far = [&](int number) { return distance(hero(number).LandPosition(), here[0]->LandPosition()); };
        EXPECT_GT(far(healer), far(knight) + 0.8f);
        EXPECT_LT(distance(hero(archer).LandPosition(), chosen), 0.5f);
    });
    EXPECT_TRUE(isSeen);
}

TEST_F(StoryFight, AHealerStaysWithTheFriendToWhomHeIsSent) {
    bool isDone = false;
    fight(10, [&] {
        PlayerController &nurse = hero(healer), &patient = hero(knight);
        if (battleTime() < 4 || !nurse.CanMove() || std::exchange(isDone, true)) return;
        eachAlive(Battle::Current()->Monsters(), [&](PlayerController& foe) {
            foe.characterInfo->HP = 1;
            foe.transform().setPosition(nurse.LandPosition() + Vector3{1, 0, 0});
        });
        sendTo(nurse, patient.object());
        patient.characterInfo->HP = patient.characterInfo->HPMaximum;
        EXPECT_EQ(nurse.SearchTarget(), &patient.object());
    });
    EXPECT_TRUE(isDone);
}

TEST_F(StoryFight, ATauntProtectsAndEnds) {
    float begun = -1;
    bool wasStruck = false, isOver = false;
    fight(40, [&] {
        PlayerController& brave = hero(knight);
        const auto countTaunted = [&] {
            int count = 0;
            eachAlive(Battle::Current()->Monsters(), [&](PlayerController& foe) {
                foe.characterInfo->HP = foe.characterInfo->HPMaximum;
                count += foe.AggroTarget() == &brave.object() && foe.LastAggroValue >= 10;
            });
            return count;
        };
        if (begun < 0 && battleTime() > 3) {
            Skill& taunt = *std::ranges::find_if(brave.skills, [](auto& skill) {
                                return skill->HasStatus(EffectType::Aggro);
                            })->get();
            taunt.ForceMaxSkillCost();
            taunt.DoSkill(false);
            if (brave.IsPlayingSkill()) begun = battleTime();
        }
        if (begun < 0 || isOver) return;
        if (countTaunted() > 1) wasStruck |= brave.Has(EffectType::DamageAbsorb);
        if (battleTime() < begun + 9) return;
        isOver = true;
        EXPECT_EQ(countTaunted(), 0);
    });
    EXPECT_TRUE(wasStruck && isOver);
}

// A strong shield that ends soon must not end a weaker one that lasts longer.
TEST_F(StoryFight, OnlyTheStrongestShieldCounts) {
    float begun = 0, now = 0, later = 0;
    fight(5, [&] {
        PlayerController& brave = hero(knight);
        if (battleTime() < 1) return;
        if (begun == 0) {
            begun = battleTime();
            // The first shield is weaker than the next ones, but lasts longer.
            brave.ActiveStatus(brave, EffectType::DamageAbsorb, 0.2f, 8);
            for (const float share : {0.4f, 0.5f, 0.5f, 0.4f}) protect(brave, share, 0.6f);
            now = sparedShare(brave);
        }
        if (battleTime() > begun + 1) later = sparedShare(brave);
    });
    EXPECT_FLOAT_EQ(now, 0.5f);
    EXPECT_FLOAT_EQ(later, 0.2f);
}

// Players pay for defence, luck and skills, so these must have the same effect in the story as elsewhere.
TEST(Values, DoTheSameInTheStoryAsInATower) {
    const auto lostWith = [](int defence, PlayerController& victim, PlayerController& attacker) {
        const int full = victim.characterInfo->HP = victim.characterInfo->HPMaximum = 10'000;
        victim.characterInfo->DEF = defence;
        for (int blow = 0; blow < 3; blow++) victim.object().send("OnHit", HitInfo(attacker, victim, full / 4));
        return static_cast<float>(full - victim.HP());
    };
    const auto damageWith = [](float luck, PlayerController& attacker, PlayerController& victim) {
        attacker.characterInfo->CriRate = luck;
        return static_cast<float>(attacker.ModifyAttack(HitInfo(attacker, victim, 1000), false).Damage);
    };
    const auto measure = [&](WORLD_TYPE world) {
        World::reset();
        BattleGround ground(1, world);
        PlayerController& hero = ground.realHero(11100, 4, 20, 0);
        std::map<std::string, float> values;
        ground.screen->play = [&] {
            PlayerController& foe = *unitOf(Battle::Current()->Monsters().at(0).get());
            const bool isFirst = values.empty();
            for (auto [one, other, name] : {std::tuple(&hero, &foe, "hero"), std::tuple(&foe, &hero, "foe")}) {
                if (isFirst) {
                    values[format("{0}: twice the defence", name)] =
                        lostWith(4000, *one, *other) / lostWith(2000, *one, *other);
                    values[format("{0}: a critical blow", name)] =
                        damageWith(1, *one, *other) / damageWith(0, *one, *other);
                    one->ActiveStatus(other, EffectType::Stun, 1, 3);
                }
                values[format("{0}: seconds of a stun", name)] += one->Has(EffectType::Stun) ? stepLength() : 0;
                one->characterInfo->HP = one->characterInfo->HPMaximum; // nobody dies during the measurement
            }
        };
        ground.run(ground.begin(), 6);
        return values;
    };
    auto story = measure(WORLD_TYPE::DUNGEON);
    for (auto& [name, value] : measure(WORLD_TYPE::EXAM)) {
        EXPECT_GT(std::abs(value - 1), 0.2f) << name << " changes nothing";
        EXPECT_NEAR(story[name], value, 0.1f * value) << name;
    }
}

} // namespace
} // namespace game
