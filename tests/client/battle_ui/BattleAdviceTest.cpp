#include "client/battle_ui/result/BattleAdvice.h"

#include <gtest/gtest.h>

#include "client/battle/dangers/FixedSign.h"
#include "client/battle/skills/Skill_Attack.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle_ui/result/ResultPendingInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/DangerLog.h"
#include "engine/widgets/Localization.h"
#include "tests/client/battle_ui/TouchBattle.h"

namespace game {
namespace {

constexpr int bram = 1100, odo = 28500, hazel = 30100, sunna = 92500, nell = 3100, wren = 11100;

TEST(BattleAdvice, NamesWhatWouldHaveHelpedMost) {
    const struct {
        const char* advice;
        std::vector<int> party;
        bool casts;
        WORLD_TYPE world = WORLD_TYPE::DUNGEON;
        float unused = 3;
        bool isHealerWeak = false, haveOthersFallen = false;
    } cases[] = {
        {"Text_Defeat_FreePlace", {bram, odo, nell, wren}, false},
        {"", {bram}, true, WORLD_TYPE::DUNGEON, 3, false, true},
        {"Text_Defeat_NoHealer", {bram, odo, hazel, sunna, wren}, false},
        {"Text_Defeat_NoHealer", {bram, odo, hazel, wren}, false}, // the healer matters more than the free place
        {"Text_Defeat_NoSkill", {bram, odo, hazel, sunna, wren}, false, WORLD_TYPE::DUNGEON, 3, true},
        {"Text_Defeat_NoSkill", {bram, odo, hazel, nell, wren}, false},
        {"Text_Defeat_NoSkill", {bram, odo, hazel, sunna, wren}, false, WORLD_TYPE::FRIEND_BATTLE},
        {"Text_Defeat_IdleSkill", {bram, odo, hazel, nell, wren}, true, WORLD_TYPE::DUNGEON, 60},
        {"", {bram, odo, hazel, nell, wren}, true},
    };
    for (auto& c : cases) {
        World::reset();
        BattleGround ground;
        auto& own = *ground.device.player.charInfo;
        for (const int hero : {bram, odo, hazel, sunna, nell, wren}) {
            own.set(hero, BattleGround::recordOf(hero, !c.isHealerWeak ? 3 : hero == nell ? 1 : 6, 10));
            own.at(hero)->id = hero;
        }
        ResultPendingInfo result;
        result.SetStage(ground.entry);
        result.world = c.world;
        std::vector<PlayerController*> heroes;
        for (const int hero : c.party) {
            heroes.push_back(&ground.realHero(hero, 3, 10, static_cast<int>(heroes.size())));
            result.players.push_back(
                {.id = heroes.back()->characterInfo->Id, .vnum = hero, .bRevive = c.haveOthersFallen});
        }
        ground.begin(true);
        World::run(2);
        for (PlayerController* hero : heroes)
            for (auto& skill : hero->skills) {
                skill->castAt = c.casts ? 5.0f : 0;
                skill->unused = c.unused;
            }
        EXPECT_EQ(adviceOn(result), c.advice); // no texts are loaded, so the advice is a key
    }
}

// The advice names a heal that had been ready for a long time, whatever has killed the heroes.
TEST_F(TouchBattle, AdviceNamesTheSoupThatWasReadyWhileHeroesFell) {
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 0);
    for (Skill* skill : {healer().skills[0].get(), healer().skills[1].get()}) {
        skill->castAt = 1;
        skill->ForceMaxSkillCost();
    }
    const auto fall = [&](PlayerController& hero, int seconds) {
        for (int i = 0; i < 60 * seconds; i++) {
            hero.characterInfo->HP = hero.characterInfo->HPMaximum / 5;
            World::frame(1.0 / 60);
        }
        hero.characterInfo->HP = 0;
        World::run(20);
    };
    fall(caster(), 6);
    for (auto& skill : healer().skills) skill->unused = 0; // as if the healer had just cast them
    ASSERT_TRUE(DangerLog::KeptHeal());
    EXPECT_GT(DangerLog::KeptHeal()->seconds, 4);
    fall(fighter(), 1);
    EXPECT_FALSE(DangerLog::KeptHeal()) << "nobody could have helped so quickly";
}

TEST_F(TouchBattle, AdviceNamesWhoHadTakenTheSoup) {
    Localization::merge("KEY,English\nText_Danger_Thief_After,Thief\n");
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 0);
    ground.device.player.charInfo->clear();
    ResultPendingInfo result;
    result.SetStage(ground.entry);
    for (auto& hero : heroes) result.players.push_back({.id = 0, .vnum = hero->characterInfo->No});
    for (auto& skill : healer().skills) {
        skill->castAt = 1;
        skill->ForceMaxSkillCost();
        skill->unused = 10;
    }
    for (int i = 0; i < 60 * 6; i++) {
        healer().ActiveStatus(monster(), tryEnum<EffectType>("Robbed").value(), 1, 30);
        caster().characterInfo->HP = caster().characterInfo->HPMaximum / 5;
        World::run(1);
    }
    caster().characterInfo->HP = 0;
    World::run(20);
    EXPECT_EQ(adviceOn(result), "Thief");
}

TEST_F(TouchBattle, AdviceNamesTheBlowThatTookMostFromEverybody) {
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 0);
    ground.device.player.charInfo->clear();
    ResultPendingInfo result;
    result.SetStage(ground.entry);
    Skill& soup = *healer().skills[1];
    soup.castAt = 1;
    soup.unused = 36;
    auto& blow = monster().object().add<Skill_Attack>();
    blow.owner = monster();
    blow.Radius = 9;
    blow.TargetCount = 0;
    monster().skills.emplace_back(blow);
    for (auto& hero : heroes) result.players.push_back({.id = 0, .vnum = hero->characterInfo->No});
    EXPECT_EQ(adviceOn(result), "Text_Defeat_IdleSkill");
    for (auto& hero : heroes) {
        HitInfo hit = blow.MakeHitInfo(*hero);
        hit.Damage = 0;
        hit.FixedDamage = hero->characterInfo->HPMaximum / 3;
        hero->object().send("OnHit", hit);
    }
    EXPECT_EQ(adviceOn(result), "Text_Defeat_StrikeFirst");
}

class AdviceOnSign : public TouchBattle, public testing::WithParamInterface<bool> {};

TEST_P(AdviceOnSign, ExplainsNoneThatNobodyHad) {
    const bool isThere = GetParam();
    Localization::merge("KEY,English\nText_Danger_Honey,Crown\n");
    ground.device.player.charInfo->clear();
    ResultPendingInfo result;
    result.SetStage(ground.entry);
    for (auto& hero : heroes) {
        result.players.push_back({.id = 0, .vnum = hero->characterInfo->No});
        hero->skills[0]->castAt = 1;
    }
    auto& sign = monster().object().add<FixedSign>();
    sign.Read("icon.crown:First");
    World::run(30);
    if (!isThere) sign.icon = "icon.shield";
    for (int i = 0; i < 60 * 8; i++) {
        for (auto& hero : heroes) hero->characterInfo->HP = hero->characterInfo->HPMaximum;
        World::run(1);
    }
    fighter().characterInfo->HP = 0;
    World::run(30);
    EXPECT_EQ(adviceOn(result) == "Crown", isThere) << adviceOn(result);
}
INSTANTIATE_TEST_SUITE_P(Crowns, AdviceOnSign, testing::Bool());

struct Downfall {
    EffectType danger{};
    // `casts`: the healer casts the skill that cures the danger. `byAuto`: Auto casts it, not the player.
    bool casts = false, byAuto = false;
    const char* advice = nullptr;
};
class AdviceOnDanger : public TouchBattle, public testing::WithParamInterface<Downfall> {};

TEST_P(AdviceOnDanger, ComesBeforeIdleSkills) {
    const auto [danger, casts, byAuto, advice] = GetParam();
    Localization::merge("KEY,English\nText_Danger_Ice_After,Ice\nText_Danger_Bomb_After,Bomb\n");
    ground.device.player.charInfo->clear();
    ResultPendingInfo result;
    result.SetStage(ground.entry);
    for (auto& hero : heroes) result.players.push_back({.id = 0, .vnum = hero->characterInfo->No});
    EXPECT_TRUE(fighter().ActiveStatus(monster(), danger, 1, 30));
    World::run(30);
    Skill& soup = *healer().skills[1];
    soup.castAt = casts ? battleTime() : 1;
    soup.castByAuto = byAuto;
    soup.unused = 0;
    fighter().skills[0]->unused = 60;
    World::run(30);
    fighter().characterInfo->HP = 0;
    World::run(30);
    EXPECT_EQ(adviceOn(result), advice);
}

INSTANTIATE_TEST_SUITE_P(
    Dangers, AdviceOnDanger,
    testing::Values(Downfall{EffectType::Frost, false, false, "Ice"}, Downfall{EffectType::Bomb, false, false, "Bomb"},
                    Downfall{EffectType::Frost, true, true, "Ice"}, // only Auto has used the cure, not the player
                    Downfall{EffectType::Frost, true, false, "Text_Defeat_IdleSkill"}));

TEST(BattleAdvice, TellsOfTheLastEnemysHealthOnlyIfHeWasHurt) {
    BattleGround ground;
    PlayerController& slime = ground.monster<Skill_Attack>(900400, 10, 0);
    auto harm = make<BattleInfo>();
    harm->Damage = 100;
    BattleReportTableScript::Instance()->ReportDataTable.set(1, harm);
    ground.begin(true);
    EXPECT_EQ(whatWasMissing(slime, 1), "Text_Defeat_MostHarm");
    slime.characterInfo->HP /= 2;
    EXPECT_EQ(whatWasMissing(slime, 1), "Text_Defeat_NearMiss");
    EXPECT_EQ(whatWasMissing(slime, 4), "Text_Defeat_MostHarm") << "others stood beside him";
}

} // namespace
} // namespace game
