#include "client/battle_ui/BattleAdvice.h"

#include <gtest/gtest.h>

#include "client/battle/BattleReportTableScript.h"
#include "client/battle/BlowOnAll.h"
#include "client/battle/Skill_Attack.h"
#include "client/battle_ui/ResultPendingInfo.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

constexpr int bram = 1100, odo = 28500, hazel = 30100, sunna = 92500, nell = 3100, wren = 11100;

TEST(BattleAdvice, NamesWhatWouldHaveHelpedMost) {
    using enum EffectType;
    const struct {
        const char* advice;
        std::vector<int> party;
        bool casts;
        std::optional<EffectType> blow; // on everybody, after ten seconds
        WORLD_TYPE world = WORLD_TYPE::DUNGEON;
        float castAt = 5, unused = 3;
        bool isHealerWeak = false, onlySoupIdle = false, byAuto = false;
    } cases[] = {
        {"Text_Defeat_FreePlace", {bram, odo, nell, wren}, false, Venom},
        {"Text_Defeat_NoHealer", {bram, odo, hazel, sunna, wren}, false, Venom},
        {"Text_Defeat_NoHealer", {bram, odo, hazel, wren}, false, Venom}, // who takes the free place
        {"Text_Defeat_NoSkill", {bram, odo, hazel, sunna, wren}, false, Venom, WORLD_TYPE::DUNGEON, 5, 3, true},
        {"Text_Defeat_NoSkill", {bram, odo, hazel, nell, wren}, false, Venom},
        {"Text_Defeat_NoSkill", {bram, odo, hazel, sunna, wren}, false, {}, WORLD_TYPE::FRIEND_BATTLE},
        {"Text_Defeat_KeepSoup", {bram, odo, hazel, nell, wren}, true, Venom},
        {"", {bram, odo, hazel, nell, wren}, true, Venom, WORLD_TYPE::DUNGEON, 12}, // who kept the soup
        {"Text_Defeat_KeepSoup", {bram, odo, hazel, nell, wren}, true, Venom, WORLD_TYPE::DUNGEON, 25},
        {.advice = "Text_Defeat_KeepSoup", // Auto has hit the right moment by chance
         .party = {bram, odo, hazel, nell, wren},
         .casts = true,
         .blow = Venom,
         .castAt = 12,
         .byAuto = true},
        {"Text_Defeat_IdleSkill", {bram, odo, hazel, nell, wren}, true, Venom, WORLD_TYPE::DUNGEON, 12, 60},
        {.advice = "", // it waits for the next blow
         .party = {bram, odo, hazel, nell, wren},
         .casts = true,
         .blow = Venom,
         .castAt = 12,
         .unused = 60,
         .onlySoupIdle = true},
        {"Text_Defeat_StrikeFirst", {bram, odo, hazel, nell, wren}, true, Sleep}, // the cook sleeps, too
        {"", {bram, odo, hazel, nell, wren}, true, {}},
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
            result.players.push_back({.id = heroes.back()->characterInfo->Id, .vnum = hero});
        }
        Object& foe = ground.monster<Skill_Attack>(900400, 10, 0).object();
        Skill& blow = *foe.component<Skill>();
        blow.TargetCount = c.blow ? 0 : 1;
        blow.Radius = 9;
        blow.Status1_Type = c.blow.value_or(None);
        blow.castAt = 10;
        ground.begin(true).AddPlayer(&foe);
        World::run(2);
        for (PlayerController* hero : heroes)
            for (auto& skill : hero->skills) {
                skill->castAt = c.casts ? c.castAt : 0;
                skill->castByAuto = c.byAuto;
                skill->unused = c.onlySoupIdle && !curesAll(*skill) ? 0 : c.unused;
            }
        EXPECT_EQ(adviceOn(result), c.advice); // without a language, texts are their keys
    }
}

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
