#include "client/battle/blows/AI_Base.h"
#include "client/battle/skills/Skill_Attack.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/SettingChoice.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Tween.h"
#include "tests/client/battle_ui/HudGround.h"

using namespace game;

namespace {

struct Angry : AI_Base {
    Ref<Object> target;
    Object* AggroTarget() const override { return target.get(); }
};

struct Bars : HudGround {
    Bars() {
        PlayerPrefsScript::SetInt("HPBarDisplay", 1); // all bars, with all details
        makeHud();
    }
    ~Bars() override { PlayerPrefsScript::DeleteKey("HPBarDisplay"); }
    HPBarInfo& barOf(PlayerController& unit) { return hud->characterBars.at(unit); }
    float seen(PlayerController& unit) { // opacity of the bar; 0: it is hidden
        const auto& bar = barOf(unit);
        return bar.Panel->isShown() ? bar.uiSpr->alpha() : 0;
    }
    PlayerController& boss(int place, int level = 10) {
        PlayerController& made = ground.monster(902100, level, place);
        made.Boss = true;
        made.object().add<Angry>();
        return made;
    }
    static void setHealth(PlayerController& unit, float share) {
        unit.characterInfo->HP = static_cast<int>(share * static_cast<float>(unit.characterInfo->HPMaximum));
    }
};

// The setting "HPBar". 0: full bars fade, 1: all are shown, 2: they are shown only while the player aims.
TEST_F(Bars, FullOnesFadeUnlessThePlayerWantsThem) {
    PlayerController& slime = ground.monster(900100, 10, 0);
    begin();
    for (const auto& [display, expected] : {std::pair(1, 1.0f), std::pair(2, 0.0f), std::pair(0, 0.0f)}) {
        SettingChoice::find("HPBar")->follow(display);
        World::run(1);
        EXPECT_EQ(seen(slime), expected) << display;
    }
    setHealth(slime, 0.5f);
    World::run(60 * 10);
    EXPECT_EQ(seen(slime), 1) << "a wounded one never fades";
    EXPECT_NEAR(barOf(slime).HPBar->fill, 0.5f, 0.01f);
    setHealth(slime, 1);
    World::run(60 * 3);
    EXPECT_EQ(seen(slime), 1);
    World::run(60);
    EXPECT_NEAR(seen(slime), 0.7f, 0.15f);
    World::run(60);
    EXPECT_EQ(seen(slime), 0);
    slime.Status.ActiveStatus(EffectType::Stun, 1, 5, nullptr);
    World::run(1);
    EXPECT_EQ(seen(slime), 0) << "what weakens it asks for nothing";
    slime.Status.ActiveStatus(EffectType::DamageReflection, 1, 5, nullptr);
    World::run(2);
    EXPECT_EQ(seen(slime), 1) << "this is no time to strike it";
}

// Heroes only have bars while they need help, since their portraits always show their health.
TEST_F(Bars, HeroesHaveOneWhenTheyNeedHelp) {
    PlayerController &hero = ground.hero(1100, 10, 0), &slime = ground.monster(900100, 10, 0);
    begin();
    SettingChoice::find("HPBar")->follow(0);
    float health = 1;
    const auto seenAfter = [&](float change, int frames = 1) {
        setHealth(hero, health += change);
        World::run(frames);
        return seen(hero);
    };
    EXPECT_EQ(seenAfter(-0.05f), 0) << "a scratch";
    EXPECT_EQ(seenAfter(-0.2f), 1) << "a heavy blow";
    EXPECT_EQ(seenAfter(0, 60 * 3), 0);
    EXPECT_EQ(seenAfter(0.2f), 1) << "the soup";
    EXPECT_EQ(seenAfter(-0.6f, 60 * 5), 1) << "she needs some";
    setHealth(slime, 0.001f);
    World::run(1);
    EXPECT_GT(barOf(slime).HPBar->fill, 0.05f) << "it still strikes";
    EXPECT_FALSE(barOf(slime).LevelFrame->isShown());
    hud->pickingObject = hero.object();
    hud->bPickDragModeValue = true;
    hud->UpdateMonsterStatus();
    EXPECT_TRUE(barOf(slime).LevelFrame->isShown()) << "elements matter now";
}

TEST_F(Bars, EachUnitHasOneUntilItDies) {
    PlayerController &hero = ground.hero(1100, 10, 0), &slime = ground.monster(900100, 12, 0);
    begin();
    hud->OnNewCharacter(&hero); // as the battle does in each zone
    EXPECT_EQ(hud->characterBars.size(), 2u);
    EXPECT_EQ(barOf(slime).LevelLabel->text, "12");
    EXPECT_NEAR(barOf(hero).PropertySpr->color.r, 179 / 255.0f, 0.001f) << "fire";
    const Ref<Object> panel = barOf(slime).Panel;
    hud->OnDeadCharacter(slime);
    hud->OnDeadCharacter(slime);
    EXPECT_FALSE(panel);
    EXPECT_EQ(hud->characterBars.size(), 1u);
}

TEST_F(Bars, ThoseOfFightersBehindOthersAreLifted) {
    PlayerController &front = ground.hero(1100, 10, 0), &back = ground.hero(3100, 10, 1);
    begin();
    back.transform().setPosition(front.transform().position() + Vector3{0.1f, 0, 0.1f});
    World::run(90);
    const auto& camera = *hud->uiCamera;
    auto height = [&](PlayerController& unit) {
        return camera.worldToScreen(barOf(unit).Panel->transform().position()).y /
               static_cast<float>(Graphics::height()) * 720;
    };
    EXPECT_GE(std::abs(height(back) - height(front)), 18);
    // The bars of two units side by side must also differ in height, or they would look like one bar.
    for (float aside = 0.3f; aside < 3; aside += 0.3f) {
        back.transform().setPosition(front.transform().position() + Vector3{aside, 0, 0});
        World::run(90);
        const float apart =
            std::abs(barOf(back).Point.x - barOf(front).Point.x) / static_cast<float>(Graphics::height()) * 720;
        if (apart < 96) EXPECT_GE(std::abs(height(back) - height(front)), 18) << apart;
    }
    back.transform().setPosition(front.transform().position() + Vector3{3, 0, 0});
    World::run(90);
    EXPECT_NEAR(barOf(back).Lift, 0, 0.5f);
}

TEST_F(Bars, ShowDangerAndLeaveWithTheFallen) {
    PlayerController &hero = ground.hero(1100, 10, 0), &slime = ground.monster(900100, 10, 0);
    begin();
    const Color healthy = barOf(hero).HPBar->color;
    for (auto* unit : {&hero, &slime}) setHealth(*unit, 0.2f);
    World::run(1);
    EXPECT_NE(barOf(hero).HPBar->color, healthy);
    EXPECT_FALSE(barOf(slime).isWeak) << "only heroes are in danger";
    setHealth(hero, 1);
    World::run(1);
    EXPECT_EQ(barOf(hero).HPBar->color, healthy);
    slime.characterInfo->HP = 0;
    World::run(20);
    if (const auto* bar = hud->characterBars.find(slime)) EXPECT_EQ(bar->uiSpr->alpha(), 0);
}

TEST_F(Bars, WarnBeforeABlowOnEverybody) {
    ground.hero(1100, 10, 0);
    for (const float radius : {2.0f, 9.0f}) {
        PlayerController& foe = ground.monster<Skill_Attack, AI_Base>(902100, 10, static_cast<int>(radius));
        foe.object().component<AI_Base>()->DisableHPBar = true; // the warning must appear even without a health bar
        Skill& blow = *foe.object().component<Skill>();
        blow.TargetCount = 0;
        blow.Radius = radius;
        blow.Cost = 6;
    }
    begin();
    const auto warning = [&](PlayerController& unit) { return barOf(unit).Badge->isActive(); };
    for (auto& [unit, bar] : hud->characterBars) {
        const Skill* blow = unit->object().component<Skill>();
        if (!blow) continue;
        float notice = 0;
        for (int frame = 0; frame < 60 * 8 && notice == 0; frame++) {
            World::run(1);
            if (warning(*unit)) notice = blow->RemainTime();
        }
        EXPECT_NEAR(notice, blow->Radius > 5 ? 3.0f : 0, 0.1f);
        EXPECT_FALSE(bar.Gauges->isActive());
        unit->ActiveStatus(unit, EffectType::Stun, 1, 1);
        World::run(2);
        EXPECT_FALSE(warning(*unit)) << "whoever is stunned prepares nothing";
    }
}

TEST_F(Bars, TellWhatLiesOnAHeroFromWhatAFoeIsAboutToDo) {
    PlayerController &hero = ground.hero(1100, 10, 0), &foe = ground.monster<Skill_Attack, AI_Base>(902100, 10, 0);
    Skill& blow = *foe.object().component<Skill>();
    blow.TargetCount = 0;
    blow.Radius = 9;
    blow.Cost = 4;
    begin();
    const auto sizeOfNumber = [&] {
        hud->damageInfos.clear();
        hud->OnDamage(foe, foe.characterInfo->HPMaximum / 10, false);
        return hud->damageInfos.at(0).text->size;
    };
    const int usual = sizeOfNumber();
    for (int frame = 0; frame < 60 * 5 && !barOf(foe).Badge->isActive(); frame++) World::run(1);
    hero.Status.ActiveStatus(EffectType::Bomb, 1, 4, nullptr);
    World::run(45);
    const auto shapes = [&](PlayerController& unit) {
        const auto shows = [&](const char* name) {
            return UtilFunctions::FindChild(barOf(unit).Badge.get(), name)->isActive();
        };
        return std::pair(shows("Burst"), shows("Plate"));
    };
    EXPECT_EQ(shapes(foe), std::pair(true, false));
    EXPECT_EQ(shapes(hero), std::pair(false, true));
    const auto size = [&](PlayerController& unit) { return barOf(unit).Badge->transform().localScale().x; };
    EXPECT_GT(size(foe), 1.2f * size(hero)) << "the blow comes first";
    EXPECT_LT(sizeOfNumber(), usual) << "a plain blow matters less now";
}

TEST_F(Bars, ManyEnemiesShowOnlyTheirHealth) {
    PlayerController& hero = ground.hero(1100, 10, 0);
    std::vector<PlayerController*> slimes;
    for (int i = 0; i < 8; i++) slimes.push_back(&ground.monster(900100, 10, i % 4));
    begin();
    EXPECT_TRUE(barOf(*slimes[0]).isSmall);
    EXPECT_FALSE(barOf(*slimes[0]).LevelFrame->isShown());
    EXPECT_FALSE(barOf(hero).isSmall);
    hud->OnDeadCharacter(*slimes[7]);
    World::run(1);
    EXPECT_FALSE(barOf(*slimes[0]).isSmall);
    EXPECT_TRUE(barOf(*slimes[0]).LevelFrame->isShown());
}

// Small bars have no room for all statuses. But with six heroes against a world boss, or eight in the last stages, the
// player still has to see why somebody loses health.
TEST_F(Bars, ManyHeroesShowWhatTakesTheirHealth) {
    using enum EffectType;
    std::vector<PlayerController*> heroes;
    for (int i = 0; i < 6; i++) heroes.push_back(&ground.hero(1100, 10, i));
    begin();
    auto& bar = barOf(*heroes[0]);
    ASSERT_TRUE(bar.isSmall);
    for (const EffectType type : {AttackPointUp, Blind, DefPointDown, SkillCostDown, Venom, Venom})
        heroes[0]->Status.ActiveStatus(type, 0.01f, 60, nullptr);
    World::run(60);
    std::string seen;
    for (auto& sign : bar.statusObjects)
        if (sign->isActive()) seen += sign->component<Sprite>()->name + " ";
    EXPECT_EQ(seen, "Debuff_027 Debuff_017 Debuff_003 ") << "the venom first";
    EXPECT_GT(bar.Room().height, barOf(*heroes[1]).Room().height) << "others keep away from them";
}

// A status that the player cannot react to has an icon only with the setting for all details, or while he drags the
// hero.
TEST_F(Bars, WhatThePlayerCannotAnswerHasNoSign) {
    using enum EffectType;
    PlayerController &hero = ground.hero(1100, 10, 0), &slime = ground.monster(900100, 10, 0), &king = boss(1);
    begin();
    for (PlayerController* unit : {&hero, &slime, &king})
        for (const EffectType type : {AttackPointUp, AttackPointDown, NotAdd, DamageAbsorb, Curse, Shield, Venom})
            unit->Status.ActiveStatus(type, 0.01f, 60, nullptr);
    const auto signs = [&](PlayerController& unit) {
        World::run(1);
        std::string seen;
        for (auto& sign : barOf(unit).statusObjects)
            if (sign->isShown()) seen += sign->component<Sprite>()->name + " ";
        return seen;
    };
    SettingChoice::find("HPBar")->follow(0);
    EXPECT_EQ(signs(hero) + signs(slime), "") << "the player sees what lies on them";
    EXPECT_EQ(signs(king), "Buff_019 ");
    hud->pickingObject = hero.object();
    hud->bPickDragModeValue = true;
    hud->UpdateMonsterStatus();
    EXPECT_EQ(std::ranges::count_if(barOf(hero).statusObjects, [](auto& sign) { return sign->isShown(); }), 7);
    hud->pickingObject = nullptr;
    hud->bPickDragModeValue = false;
    SettingChoice::find("HPBar")->follow(1);
    signs(slime);
    EXPECT_EQ(std::ranges::count_if(barOf(slime).statusObjects, [](auto& sign) { return sign->isShown(); }), 7);
}

TEST_F(Bars, HoneyIsAGaugeOverTheHealth) {
    PlayerController& slime = ground.monster(900100, 10, 0);
    begin();
    const auto coat = [&] {
        World::run(1);
        const Sprite& gauge = *barOf(slime).Coat;
        return gauge.object().isShown() ? gauge.fill : 0;
    };
    EXPECT_EQ(coat(), 0);
    slime.Status.ActiveStatus(EffectType::InvincibilityHealth, 200, 60, nullptr);
    EXPECT_EQ(coat(), 1);
    slime.Status.DecAmount(EffectType::InvincibilityHealth, 150);
    EXPECT_NEAR(coat(), 0.25f, 0.01f);
    slime.Status.DecAmount(EffectType::InvincibilityHealth, 150);
    EXPECT_EQ(coat(), 0);
}

TEST_F(Bars, SignsFollowTheStatuses) {
    PlayerController& hero = ground.hero(1100, 10, 0);
    begin();
    auto& bar = barOf(hero);
    auto show = [&](std::vector<StatusEffectManager::Status> list) {
        for (auto& entry : list) entry.isActive = true;
        bar.UpdateStatus(list, hud->StatusTextureMap);
        std::string names;
        for (auto& icon : bar.statusObjects)
            if (icon->isShown()) names += icon->component<Sprite>()->name + " ";
        return names;
    };
    using Status = StatusEffectManager::Status;
    auto addicted = [](int exInfo) { return Status{.type = EffectType::Addicted, .duration = 9, .exInfo = exInfo}; };
    EXPECT_EQ(show({addicted(0)}), "Debuff_007 ");
    EXPECT_EQ(show({addicted(1)}), "Debuff_007_1 ");
    EXPECT_EQ(show({addicted(2)}), "Debuff_007_2 ");
    EXPECT_EQ(show({addicted(3)}), "Debuff_007_1 ");
    EXPECT_EQ(show({{.type = EffectType::Shield, .duration = 9, .Amount = 41.6f},
                    {.type = EffectType::Stun, .duration = 1.5f},
                    {.type = EffectType::DotHeal, .duration = 9}}),
              "Buff_019 Debuff_020 Buff_001 ");
    const auto label = [&](size_t i) { return bar.statusObjects[i]->below<Label>(Hidden::Include); };
    EXPECT_EQ(label(0)->text, "42");
    EXPECT_TRUE(label(0)->isEnabled());
    EXPECT_FALSE(label(1)->isEnabled()) << "there is only one";
    const auto blinks = [&](size_t i) { return bar.statusObjects[i]->component<Tween>()->isEnabled(); };
    EXPECT_FALSE(blinks(0));
    EXPECT_TRUE(blinks(1)) << "it ends soon";
    EXPECT_EQ(show({{.type = EffectType::Stun, .duration = 9}}), "Debuff_020 ");
    EXPECT_FALSE(blinks(0));
    EXPECT_EQ(show({{.type = EffectType::Venom, .duration = 1, .Amount = 0.1f},
                    addicted(1),
                    {.type = EffectType::Venom, .duration = 9, .Amount = 0.1f},
                    addicted(2),
                    {.type = EffectType::Shield, .duration = 9, .Amount = 2},
                    {.type = EffectType::Shield, .duration = 9, .Amount = 1}}),
              "Debuff_027 Debuff_007_1 Debuff_007_2 Buff_019 ");
    EXPECT_EQ(label(0)->text, "2");
    EXPECT_TRUE(label(0)->isEnabled());
    EXPECT_FALSE(blinks(0)) << "the other one stays";
    EXPECT_FALSE(label(1)->isEnabled());
    EXPECT_EQ(label(3)->text, "3") << "the hits that it blocks";
    EXPECT_EQ(bar.statusObjects.size(), 4u) << "signs are used again";
}

TEST_F(Bars, BossesShareOnePanel) {
    ground.hero(1100, 10, 0).IgnoreAttackTarget = true; // the hero strikes nobody
    PlayerController& first = boss(0, 10);
    begin();
    EXPECT_TRUE(hud->bossContainer->isShown());
    for (int i = 1; i <= 5; i++)
        EXPECT_EQ(part<Sprite>(hud->bossContainer, format("Prop_{0:D2}", i)).isEnabled(),
                  i == static_cast<int>(first.characterInfo->Type));
    PlayerController& second = boss(2, 20);
    World::run(2);
    EXPECT_EQ(hud->bossPC.size(), 2u);

    const int full = hud->initialBossHPWidth;
    auto widths = [&] {
        std::vector<int> list;
        for (auto& piece : hud->bossHP) list.push_back(piece->object().isShown() ? piece->width : 0);
        return list;
    };
    first.Status.ActiveStatus(EffectType::Stun, 1, 60, nullptr);
    World::run(2);
    const Ref<Object> sign = barOf(first).statusObjectsProgress.at(0);
    EXPECT_TRUE(sign->isShown());
    first.characterInfo->HP = 0;
    hud->OnDeadCharacter(first);
    EXPECT_FALSE(sign->isShown());
    World::run(60 * 2);
    EXPECT_EQ(widths(), std::vector({full, full, 0, 0})) << "the middle of both";
    second.characterInfo->HP = 0;
    World::run(60 * 2);
    EXPECT_EQ(widths(), std::vector({0, 0, 0, 0}));
    EXPECT_FLOAT_EQ(part<TextureWidget>(hud->bossContainer, "Face").alpha(), 0.3f);
}

TEST_F(Bars, WhomTheBossIsAfterIsMarked) {
    PlayerController &hero = ground.hero(1100, 10, 0), &other = ground.hero(3100, 10, 1), &king = boss(0);
    begin();
    auto marked = [&](PlayerController* target) {
        king.object().component<Angry>()->target = target ? &target->object() : nullptr;
        World::run(2);
        return std::tuple(barOf(hero).AggroMarker->isShown(), barOf(other).AggroMarker->isShown(),
                          hud->bossCurrentAggroMarker != nullptr);
    };
    EXPECT_EQ(marked(&hero), std::tuple(true, false, true));
    const Ref<Object> ring = hud->bossCurrentAggroMarker;
    EXPECT_TRUE(ring->find("P")->isShown());
    EXPECT_FALSE(ring->find("M")->isShown());
    EXPECT_EQ(marked(&other), std::tuple(false, true, true));
    EXPECT_FALSE(ring);
    EXPECT_EQ(marked(nullptr), std::tuple(false, false, false));
}

} // namespace
