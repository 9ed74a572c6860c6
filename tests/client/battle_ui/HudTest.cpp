#include "client/battle_ui/SkillButton.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Tween.h"
#include "tests/client/battle_ui/HudGround.h"

using namespace game;

namespace {

struct Hud : HudGround {
    Hud() {
        makeHud();
        hud->battleResultPrefab = World::makeTemplate("Result");
    }
    int results() const {
        int count = 0;
        for (Object& child : hud->uiCamera->object().children()) count += child.name().starts_with("Result");
        return count;
    }
};

TEST_F(Hud, ARepeatedBattleIsLostAfterTwentyMinutes) {
    Battle& battle = begin();
    struct Case {
        int endsHere, ignoresTime;
        float time;
        int results;
    };
    for (const auto& [endsHere, ignoresTime, time, expected] :
         {Case{0, 0, 1199.9f, 0}, Case{1, 0, 1200, 0}, Case{0, 1, 1200, 0}, Case{0, 0, 1200, 1}}) {
        PlayerPrefsScript::SetInt("AutoBattle", endsHere);
        PlayerPrefsScript::SetInt("RetryAfter20Min", ignoresTime);
        battle.SetPlayTime(time);
        hud->onFrame();
        EXPECT_EQ(results(), expected) << endsHere << ignoresTime << time;
    }
    hud->onFrame();
    hud->object().send("ShowResult", static_cast<int>(Battle::LOSE)); // the heroes fall below the result
    EXPECT_EQ(results(), 1);
}

TEST_F(Hud, ComingBackToTheGamePausesIt) {
    begin();
    bool isChatting = false;
    UIBattleHUD::isChatOpen = [&] { return isChatting; };
    auto comesBack = [&](bool isRepeated, bool focused = true) {
        PlayerPrefsScript::SetInt("AutoBattle", isRepeated ? 0 : 1);
        hud->onFocused(focused);
        return hud->bPauseMenu;
    };
    EXPECT_FALSE(comesBack(true));
    EXPECT_FALSE(comesBack(false, false));
    isChatting = true;
    EXPECT_FALSE(comesBack(false));
    isChatting = false;
    ground.entry.world = WORLD_TYPE::GUILDRAID;
    EXPECT_FALSE(comesBack(false));
    ground.entry.world = WORLD_TYPE::DUNGEON;
    EXPECT_TRUE(comesBack(false));
}

TEST_F(Hud, ANewPartyGetsItsOwnMarkersAndPlates) {
    PlayerController& fallen = ground.hero(1100, 10, 0);
    begin();
    const Ref<Object> old = hud->selectionMarkers.front();
    Battle& battle = *Battle::Current();
    battle.RemovePlayer(&fallen.object());
    fallen.object().destroyNow();
    PlayerController &second = ground.hero(3100, 10, 1), &first = ground.hero(11100, 10, 0);
    battle.AddPlayer(&second.object());
    battle.AddPlayer(&first.object());
    hud->object().send("InitCharacters");
    EXPECT_FALSE(old);
    EXPECT_EQ(hud->characters, (std::vector<Ref<Object>>{first.object(), second.object()}));
    ASSERT_EQ(hud->selectionMarkers.size(), 2u);
    EXPECT_EQ(hud->selectionMarkers[0]->parent(), &first.object());
    ASSERT_EQ(hud->skillButtons.size(), 2u);
    EXPECT_EQ(hud->skillButtons[1]->component<SkillButton>()->pc, &second);
}

struct Zones : testing::Test {};
TEST_F(Zones, TheStripFitsTheStage) {
    struct Case {
        WORLD_TYPE world;
        int act, stage, strip;
        const char* name;
    };
    for (const auto& [world, act, stage, strip, name] :
         {Case{WORLD_TYPE::DUNGEON, 1, 8, 3, "1-8"}, Case{WORLD_TYPE::DUNGEON, 1, 2, 2, "1-2"},
          Case{WORLD_TYPE::PROP, 1, 1, 2, ""}, Case{WORLD_TYPE::GUILDPRACTICE, 1, 1, 4, ""},
          Case{WORLD_TYPE::WORLDBOSS, 1, 1, 0, ""}}) {
        struct Ground : HudGround {
            Ground(WORLD_TYPE world, int act, int stage) : HudGround(world, act, stage) { makeHud(); }
            void TestBody() override {}
            using HudGround::hud;
            using HudGround::part;
        } ground(world, act, stage);
        World::run(2);
        for (int i = 1; i <= 5; i++) {
            const Ref<Object>& shown = ground.hud->zoneInfoPanels[static_cast<size_t>(i - 1)].zoneBG;
            EXPECT_EQ(shown->isShown(), i == strip) << enumText(world) << i;
            if (i == strip) EXPECT_EQ(Ground::part<Label>(shown, "Stage").text, name);
        }
    }
}

} // namespace
