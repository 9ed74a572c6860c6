#include "client/battle/Skill.h"
#include "client/battle/dangers/FixedSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/skills/Skill_Attack.h"
#include "client/battle_ui/hud/KVMeterLabelComponent.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/core/Time.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UIRoot.h"
#include "tests/client/battle_ui/TouchBattle.h"

using namespace game;

namespace {

struct BattleTexts : TouchBattle {
    void SetUp() override {
        TouchBattle::SetUp();
        Battle::Current()->TestGame = true;
        hud->damageInfos.clear(); // numbers of earlier blows
    }
    const UIBattleHUD::DamageInfo& newest() const {
        const auto* last = &hud->damageInfos.front();
        for (auto& info : hud->damageInfos)
            if (info.text->depth > last->text->depth) last = &info;
        return *last;
    }
    std::string shown(PlayerController& unit, bool isDamage, int amount, bool isCritical) {
        if (isDamage) hud->OnDamage(unit, amount, isCritical);
        else hud->OnHeal(unit, amount);
        return newest().text->text;
    }
    // Makes all numbers older, so that the next blows get new ones.
    void endNumbers(float passed = 0.8f) {
        for (auto& info : hud->damageInfos) info.begun -= 2, info.time -= passed;
    }
};

TEST_F(BattleTexts, NumbersTellWhatHappened) {
    EXPECT_EQ(shown(monster(), true, 412, false), "412");
    EXPECT_EQ(shown(fighter(), true, 96, false), "-96");
    EXPECT_EQ(shown(fighter(), true, 1284, true), "-1284\nText_Battle_Critical");
    EXPECT_EQ(shown(monster(), true, 1284, true), "1284\nText_Battle_Critical");
    endNumbers();
    EXPECT_EQ(shown(monster(), true, monster().characterInfo->HPMaximum / 15, true).find("Critical"), std::string::npos)
        << "a scratch is no event";
    EXPECT_EQ(shown(fighter(), false, 180, false), "+180");
}

TEST_F(BattleTexts, ANumberIsReusedASecondLaterByItsOwnKind) {
    const double now = gameTime();
    const auto add = [&](bool isCritical, float age) {
        hud->SpawnDamageInfo(monster().object(), {}, true, 5, isCritical);
        hud->damageInfos.back().time = now - age;
        return hud->damageInfos.size();
    };
    EXPECT_EQ(add(true, 1.2f), 1u);
    EXPECT_EQ(add(false, 0.8f), 2u);
    EXPECT_EQ(add(false, 0.8f), 3u); // the last number is only 0.8 seconds old, so its label is still in use
    hud->SpawnDamageInfo(monster().object(), {}, true, 6, true);
    EXPECT_EQ(hud->damageInfos.size(), 3u);
}

TEST_F(BattleTexts, QuickBlowsOnOneUnitBecomeOneNumber) {
    for (auto* unit : {&monster(), &fighter()}) unit->characterInfo->HPMaximum = 100;
    EXPECT_EQ(shown(monster(), true, 100, false), "100");
    EXPECT_EQ(shown(monster(), true, 50, false), "150");
    EXPECT_EQ(shown(fighter(), true, 7, false), "-7");
    EXPECT_EQ(shown(monster(), true, 30, true), "30\nText_Battle_Critical");
    EXPECT_EQ(shown(monster(), true, 1, false), "151");
    for (auto& info : hud->damageInfos) info.time -= 0.5f;
    EXPECT_EQ(shown(monster(), true, 100, false), "100") << "after a pause";
    for (auto& info : hud->damageInfos) info.begun -= 1.3f;
    EXPECT_EQ(shown(monster(), true, 20, false), "20") << "it would never fade";
}

TEST_F(BattleTexts, ACrowdTellsTriflesTogether) {
    monster().characterInfo->HPMaximum = 1000;
    const auto told = [&](bool isDamage, int amount) { // returns the new number, or an empty text if no number appears
        endNumbers();
        const int before = newest().text->depth;
        const std::string text = shown(monster(), isDamage, amount, false);
        return newest().text->depth > before ? text : "";
    };
    shown(monster(), true, 300, false);
    EXPECT_EQ(told(true, 9), "9") << "few fighters";
    Battle::Current()->monsters_objects.resize(5, monster().object()); // eight fighters: small numbers are added up
    EXPECT_EQ(told(true, 9), "");
    EXPECT_EQ(told(false, 19), "") << "healing is counted by itself";
    EXPECT_EQ(told(true, 9), "");
    EXPECT_EQ(told(true, 9), "27");
    EXPECT_EQ(told(true, 9), "") << "a new sum";
    EXPECT_EQ(told(true, 300), "309");
    EXPECT_EQ(told(false, 19), "");
    EXPECT_EQ(told(false, 19), "+57");
    monster().Boss = true;
    EXPECT_EQ(told(true, 1), "1");
}

TEST_F(BattleTexts, NumbersHideWhileThePlayerChoosesATarget) {
    hud->SpawnDamageInfo(monster().object(), {}, true, 5, false);
    const Label& number = *hud->damageInfos.back().text;
    hud->choiceTargets = {monster().object()};
    hud->UpdateDamageInfos();
    EXPECT_FALSE(number.object().isShown());
    hud->choiceTargets.clear();
    hud->UpdateDamageInfos();
    EXPECT_TRUE(number.object().isShown());
}

TEST_F(BattleTexts, NumbersGrowWithTheHarm) {
    const int health = monster().characterInfo->HPMaximum;
    int last = 0;
    for (const int parts : {50, 8, 4}) { // the damage is the health divided by this
        hud->OnDamage(monster(), health / parts, false);
        EXPECT_GT(newest().text->size, last) << parts;
        last = newest().text->size;
    }
    hud->OnDamage(monster(), 100 * health, true);
    EXPECT_LE(newest().text->size, 44);
}

TEST_F(BattleTexts, TwoBlowsOnAHeroAreNotShownAsOneGreatBlow) {
    const int health = fighter().characterInfo->HPMaximum, blow = health / 10, scratch = health / 30;
    for (const int harm : {blow, blow}) EXPECT_EQ(shown(fighter(), true, harm, false), "-" + std::to_string(harm));
    endNumbers();
    shown(fighter(), true, scratch, false);
    EXPECT_EQ(shown(fighter(), true, scratch, false), "-" + std::to_string(2 * scratch));
    endNumbers();
    shown(monster(), true, blow, false);
    EXPECT_EQ(shown(monster(), true, blow, false), std::to_string(2 * blow));
}

TEST_F(BattleTexts, NamesOfSkillsTellWhatFoesDo) {
    Skill& skill = *fighter().object().component<Skill>();
    auto& title = *hud->SkillInfoPanel->find("Title")->component<Label>();
    auto& text = *hud->SkillInfoPanel->find("Text")->component<Label>();
    runUntil([&] { return !hud->IsAnnouncing(); });
    hud->EndWord();
    hud->ShowSkillDesc(skill);
    EXPECT_FALSE(hud->word) << "the band tells it";
    EXPECT_NE(title.text.find(skill.GetName()), std::string::npos);
    EXPECT_EQ(text.text, "") << "nobody has time to read it in the fight";
    Skill& ofFoe = monster().object().add<Skill>();
    hud->ShowSkillDesc(ofFoe);
    ASSERT_TRUE(hud->word);
    EXPECT_EQ(hud->word->text->text, ofFoe.GetName());
    const Transform& band = hud->SkillInfoPanel->transform();
    const float small = band.localScale().x;
    World::run(130);
    EXPECT_FALSE(hud->word);
    fighter().hud->SetSkillInteraction(skill);
    EXPECT_GT(band.localScale().x, small) << "there is room for a large band while the plates are away";
    EXPECT_EQ(text.text, skill.GetDesc());
    hud->CancelSkillInteraction();
    hud->ShowSkillDesc(skill);
    EXPECT_FLOAT_EQ(band.localScale().x, small);
}

TEST_F(BattleTexts, AFoesPlainStrikeIsNamedWhenItTakesSomebodysTurn) {
    Battle::Current()->TestGame = false;
    auto& shove = monster().object().add<Skill_Attack>();
    shove.owner = monster();
    shove.TargetCount = 1;
    monster().skills = {shove};
    runUntil([&] { return !hud->IsAnnouncing(); });
    hud->EndWord();
    hud->ShowSkillDesc(shove);
    EXPECT_FALSE(hud->word) << "there are too many of them";
    shove.inSkillAction = shove.hasStruck = true;
    fighter().ActiveStatus(monster(), EffectType::Stun, 1, 2);
    ASSERT_TRUE(hud->word);
    EXPECT_EQ(hud->word->unit.get(), &monster());
}

TEST_F(BattleTexts, TheNameOfTheStageGivesWayToWords) {
    runUntil([&] { return !hud->IsAnnouncing(); });
    const auto strip = std::ranges::find_if(hud->zoneInfoPanels, [](auto& zones) { return zones.zoneBG->isActive(); });
    ASSERT_NE(strip, hud->zoneInfoPanels.end());
    auto& name = *strip->zoneBG->find("Stage")->component<Label>();
    name.text = "1-4";
    for (const bool isThere : {false, true}) {
        hud->EndWord();
        hud->Say(monster(), hud->fallObject, "Stopped!", 9);
        const Vector3 place = hud->word->text->transform().position();
        if (isThere) name.transform().setPosition(place);
        World::run(1);
        EXPECT_EQ(name.object().isShown(), !isThere);
    }
}

TEST_F(BattleTexts, TiedUnitsShowWhatTheyFeelForOthers) {
    hud->OnTiedBlow(monster());
    shown(monster(), true, 50, false);
    EXPECT_EQ(newest().text->lowerColor, hud->tiedDamageObject->lowerColor);
    endNumbers();
    shown(monster(), true, 50, false);
    EXPECT_EQ(newest().text->lowerColor, hud->enemyDamageObject->lowerColor);
}

TEST_F(BattleTexts, WordsStayWhereTheyCanBeRead) {
    PlayerController& foe = monster();
    runUntil([&] { return !hud->IsAnnouncing(); });
    const Vector2 corner = UIRoot::sizeFor(hud->object()) / 2;
    const auto roomOf = [](const Widget& widget, Vector3 place) {
        const Vector2 size = widget.extent();
        return Rect{place.x - size.x / 2, place.y, size.x, size.y};
    };
    for (const float side : {-0.95f, 0.0f, 0.95f}) {
        const float x = side * Battle::Current()->GroundSize;
        hud->EndWord();
        foe.transform().setPosition({x, 0, 0});
        World::run(1);
        hud->Say(foe, hud->enemySkillNameObject, "Two to come back.", 9);
        foe.object().need<FixedSign>().icon = "icon.crown";
        World::run(60);
        const auto& bar = hud->characterBars.at(foe);
        ASSERT_TRUE(bar.Badge->isActive());
        const Vector3 sign = bar.Panel->transform().localPosition() + bar.Badge->transform().localPosition();
        const float half = 32 * bar.Badge->transform().localScale().x;
        const Rect room = roomOf(*hud->word->text, hud->word->text->transform().localPosition());
        EXPECT_GE(room.x, -corner.x) << x;
        EXPECT_LE(room.right(), corner.x) << x;
        EXPECT_LE(room.top(), corner.y) << x;
        EXPECT_FALSE(room.grown(-4).meets({sign.x - half, sign.y - half, 2 * half, 2 * half})) << x;
    }
}

TEST_F(BattleTexts, OneThingIsSaidAtATime) {
    using enum UIBattleHUD::Rank;
    runUntil([&] { return !hud->IsAnnouncing(); });
    const auto said = [&] { return hud->word ? hud->word->text->text : ""; };
    const auto say = [&](PlayerController& unit, const char* text, UIBattleHUD::Rank rank) {
        hud->Say(unit, hud->fallObject, text, 2, rank);
        return said();
    };
    hud->EndWord();
    EXPECT_EQ(say(monster(), "Nice weather!", Chats), "Nice weather!");
    EXPECT_EQ(say(monster(), "Stopped!", Matters), "Stopped!") << "it counts more";
    EXPECT_EQ(say(fighter(), "Dodged!", Chats), "Stopped!") << "nobody has read that";
    World::run(50);
    EXPECT_EQ(said(), "Dodged!") << "it has waited";
    EXPECT_EQ(say(monster(), "Dodged!", Chats), "Dodged!");
    World::run(60);
    EXPECT_EQ(hud->word->unit.get(), &fighter()) << "once is enough";
    say(monster(), "Spotless", Matters);
    say(fighter(), "Too late", Chats);
    hud->word->time += 1; // "Spotless" is still being read when "Too late" has waited for a second
    World::run(60);
    hud->EndWord();
    World::run(1);
    EXPECT_EQ(said(), "") << "it would be";
    say(monster(), "Behind you!", Chats);
    monster().characterInfo->HP = 0;
    World::run(20);
    EXPECT_EQ(said(), "") << "who says it has fallen";
}

TEST_F(BattleTexts, NumbersLeaveWhatCountsMore) {
    runUntil([&] { return !hud->IsAnnouncing(); });
    hud->EndWord();
    hud->OnDamage(monster(), monster().characterInfo->HPMaximum / 20, false);
    const Label& number = *newest().text;
    World::run(2);
    ASSERT_TRUE(number.object().isShown());
    hud->damageInfos.front().begun -= 2; // this number doesn't move any more
    hud->Say(monster(), hud->fallObject, "Stopped!", 2);
    hud->word->goal = number.transform().localPosition();
    hud->word->placedAt = gameTime() + 9; // the text doesn't move any more either
    World::run(10);
    EXPECT_FALSE(number.object().isShown());
}

// If an enemy withstands the additional effect of an attack, a text over his head must say so.
TEST_F(BattleTexts, AFoeTellsWhatHeShrugsOff) {
    runUntil([&] { return !hud->IsAnnouncing(); });
    const auto said = [&](PlayerController& unit, ImmuneType type) {
        hud->EndWord();
        hud->OnImmune(unit, type);
        return hud->word ? hud->word->text->text : "";
    };
    EXPECT_EQ(said(monster(), ImmuneType::Frost), "Text_Battle_InVain");
    EXPECT_EQ(said(monster(), ImmuneType::AttackPointDown), "") << "nobody misses it";
    EXPECT_EQ(said(monster(), ImmuneType::Knockback), "Text_Battle_TooHeavy");
    EXPECT_EQ(said(fighter(), ImmuneType::Knockback), "Text_Battle_StandsFirm");
}

TEST_F(BattleTexts, ElementsWaitWhileAClockRuns) {
    const auto tell = [&] {
        UnitWords::tellElement(fighter(), monster());
        return hud->word.has_value();
    };
    hud->EndWord();
    ASSERT_TRUE(hud->IsAnnouncing());
    EXPECT_FALSE(tell()) << "the fight has just been announced";
    runUntil([&] { return !hud->IsAnnouncing(); });
    hud->EndWord();
    hud->urgent = monster();
    EXPECT_FALSE(tell());
    hud->urgent = nullptr;
    EXPECT_FALSE(tell()) << "the first fight has enough to tell";
    ground.entry.Stage = 2;
    EXPECT_TRUE(tell()) << "it has not been told yet";
    fighter().Status.ActiveStatus(EffectType::Bomb, 1, 5, nullptr);
    World::run(60);
    EXPECT_TRUE(hud->word) << "it can be read";
    World::run(30);
    EXPECT_FALSE(hud->word);
}

TEST_F(BattleTexts, NothingIsExplainedAfterTheLastBlow) {
    runUntil([&] { return !hud->IsAnnouncing(); });
    hud->EndWord();
    Battle::Current()->lastBlowAt = battleTime();
    UnitWords::tellHealing(fighter());
    EXPECT_FALSE(hud->word);
    Battle::Current()->lastBlowAt = 0;
    UnitWords::tellHealing(fighter());
    EXPECT_TRUE(hud->word) << "it has not been told yet";
}

TEST_F(BattleTexts, HealingTellsWhatItHasGivenBack) {
    HITReportInfo soup;
    soup.value = 60;
    CharacterStatInfo& info = *fighter().characterInfo;
    for (const int missing : {0, 45}) {
        info.HP = info.HPMaximum = 100;
        info.HP -= missing;
        hud->damageInfos.clear();
        fighter().OnHeal(soup, true);
        EXPECT_EQ(hud->damageInfos.size(), missing == 0 ? 0u : 1u);
    }
    EXPECT_EQ(newest().text->text, "+45");
}

TEST_F(BattleTexts, ABubbleFollowsTheOneWhoSpeaks) {
    runUntil([&] { return !hud->IsAnnouncing(); });
    hud->EndWord();
    PlayerController& foe = monster();
    UnitWords::say(foe, "Nobody there!");
    ASSERT_TRUE(hud->word);
    const Transform& bubble = hud->word->text->transform();
    for (const float x : {-2.0f, 1.0f}) {
        foe.transform().setPosition({x, 0, 0});
        World::run(1);
        const Vector3 head = hud->uiCamera->worldToScreen(bubble.position());
        EXPECT_NEAR(head.x, onScreen(foe.transform().position()).x, 80);
    }
    for (const Vector3 place :
         {Vector3{-3, 0, -4}, {-2, 0, -5}, {3, 0, -3.5f}, {3.5f, 0, -4}}) { // the enemy runs out of the picture
        foe.transform().setPosition(place);
        World::run(1);
        const Vector3 foot = hud->uiCamera->worldToScreen(bubble.position());
        const Vector2 size = hud->word->text->extent() * UIRoot::pixelsFor(hud->object());
        for (const Ref<Object>& other : {hud->skillButtons[0], hud->freeCameraButton})
            EXPECT_FALSE(
                Touches::screenRect(*other->component<Widget>()).meets({foot.x - size.x / 2, foot.y, size.x, size.y}))
                << other->name();
    }
    Battle::Current()->PauseGame(); // as the tutorial does
    World::run(2);
    EXPECT_FALSE(hud->word->text->object().isShown()) << "one thing at a time";
    Battle::Current()->UnpauseGame();
}

TEST_F(BattleTexts, TheNewestOfManyNumbersLiesOnTop) {
    for (int i = 0; i < 96; i++) {
        hud->OnDamage(monster(), 1000 + i, i % 5 == 0);
        endNumbers();
    }
    EXPECT_EQ(newest().text->text, "1095\nText_Battle_Critical");
}

TEST_F(BattleTexts, NumbersOfACloseFightCoverNeitherEachOtherNorTheGauge) {
    World::run(60 * 2); // until older numbers are gone
    hud->damageInfos.clear();
    hud->EndWord();
    hud->OnDamage(monster(), 127, false);
    hud->OnDamage(monster(), 217, true);
    endNumbers(0);
    hud->OnDamage(monster(), 285, false);
    hud->OnHeal(monster(), 90);
    std::vector<Rect> taken;
    const Vector3 gauge = hud->characterBars.at(monster()).Panel->transform().localPosition();
    taken.push_back({gauge.x - 46, gauge.y - 13, 92, 26});
    for (auto& info : hud->damageInfos) {
        const Vector3 place = info.text->transform().localPosition();
        const Vector2 size = info.text->extent();
        const Rect number{place.x - size.x / 2, place.y, size.x, size.y};
        for (const Rect& other : taken) EXPECT_FALSE(number.grown(-3).meets(other)) << info.text->text;
        taken.push_back(number);
    }
}

TEST_F(BattleTexts, NumbersLeaveABossHisFace) {
    PlayerController& boss = monster();
    boss.Boss = true;
    World::run(60 * 2); // until older numbers are gone
    const auto placeOfNumber = [&] {
        hud->damageInfos.clear();
        hud->EndWord();
        hud->OnDamage(boss, 100, false);
        return newest().text->transform().localPosition();
    };
    const Vector3 before = placeOfNumber();
    Object* head = boss.object().find("Bip001 Head");
    if (!head) head = &boss.object().addChild("Bip001 Head");
    head->transform().setPosition(boss.LandPosition() + Vector3::up() * boss.RealHPBarHeight());
    EXPECT_GT((placeOfNumber() - before).length(), 20);
}

TEST_F(BattleTexts, TheWorldBossRankGetsBetterStepByStep) {
    for (int rank = 1; rank <= 100; rank++) hud->worldBossRank.set(rank, 100000 - rank * 100);
    for (int rank = 200; rank <= 600; rank += 100) hud->worldBossRank.set(rank, 6600 - rank * 10);
    const struct {
        int64_t damage;
        bool isBetter;
        int rank;
    } steps[] = {{1000, false, -1}, {1700, true, 500}, {2700, true, 400},    {2700, false, 400},
                 {99850, true, 2},  {99901, true, 1},  {100000000, false, 1}};
    for (auto& step : steps) {
        EXPECT_EQ(hud->GetNextRank_WorldBoss(step.damage), step.isBetter) << step.damage;
        EXPECT_EQ(hud->worldBossRankIndex, step.rank) << step.damage;
    }
}

TEST_F(BattleTexts, AGapInTheRanksEndsTheWalk) {
    hud->worldBossRank = {{1, 500}, {3, 100}};
    hud->worldBossRank.set(2, 200);
    hud->worldBossRank.remove(2);
    // With this third entry, the search begins at rank 3, and then meets the missing rank 2.
    hud->worldBossRank.set(7, 50);
    EXPECT_TRUE(hud->GetNextRank_WorldBoss(1000));
    EXPECT_EQ(hud->worldBossRankIndex, 3);
    EXPECT_FALSE(hud->GetNextRank_WorldBoss(100000));
}

TEST_F(BattleTexts, TheClockCountsDownWhereTimeIsLimited) {
    ground.entry.world = WORLD_TYPE::GOLDENCAT;
    Battle::Current()->SetPlayTime(6.3f);
    hud->UpdateStageProgress();
    EXPECT_EQ(hud->playTime->text, "01:23");
    EXPECT_NEAR(hud->sandglass->fill, 0.93f, 0.001f);
}

} // namespace
