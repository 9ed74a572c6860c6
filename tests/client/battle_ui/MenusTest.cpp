#include "client/model/LobbyMenu.h"
#include "client/model/PartyScreen.h"
#include "client/model/Tutorial.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/MessageBox.h"
#include "client/ui/OptionScript.h"
#include "client/ui/TooltipBox.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/battle_ui/TouchBattle.h"

using namespace game;

namespace {

struct BattleMenus : TouchBattle {
    BattleMenus() { Tutorial::bNoTutorial = true; } // the tutorial would keep new players in their battles
    Object& part(const char* name) const { return *hud->object().find(name); }
    static bool hintIsShown() {
        for (TooltipBox& hint : componentsOf<TooltipBox>())
            if (hint.object().isActive()) return true;
        return false;
    }
};

TEST_F(BattleMenus, PauseStopsTheFightAndGivesItsSpeedBack) {
    setTimeScale(0.5f);
    tap(part("Pause"));
    EXPECT_TRUE(part("PauseMenu").isActive());
    const float time = Battle::Current()->PlayTime();
    World::run(30);
    EXPECT_EQ(timeScale(), 0);
    EXPECT_EQ(Battle::Current()->PlayTime(), time);
    tap(part("Resume"));
    EXPECT_FALSE(part("PauseMenu").isActive());
    World::run(30);
    EXPECT_GT(timeScale(), 0);
    EXPECT_GT(Battle::Current()->PlayTime(), time);
}

TEST_F(BattleMenus, ThePauseButtonIsThereWhileItPauses) {
    const Ref<Widget> button = part("Pause").component<Widget>();
    World::run(30);
    EXPECT_EQ(button->alpha(), 1);
    Battle::Current()->bGameStart = false; // as after the death of the last enemy
    World::run(30);
    EXPECT_EQ(button->alpha(), 0);
}

TEST_F(BattleMenus, TheBackKeyPausesAgainAndAgain) {
    for (int press = 0; press < 6; press++) {
        for (bool down : {true, false}) {
            Input::feedKey(Key::Back, down);
            World::run(2);
        }
        EXPECT_EQ(part("PauseMenu").isActive(), press % 2 == 0) << press;
        World::run(10);
    }
}

TEST_F(BattleMenus, ClosingTheSettingsGoesBackToTheFight) {
    tap(part("Pause"));
    tap(part("Options"));
    ASSERT_TRUE(hud->optionPanel && hud->optionPanel->isActive());
    hud->optionPanel->component<OptionScript>()->Ok();
    World::run(60);
    EXPECT_FALSE(hud->bPauseMenu);
    EXPECT_GT(timeScale(), 0);
}

TEST_F(BattleMenus, GivingUpLeadsToTheLobby) {
    BoxScript boxes([](const BoxText& box) { return box.refuse != "Text_Cancel"; });
    setBattleRepeated(true);
    tap(part("Pause"));
    for (const bool isStory : {true, false}) { // a battle of the story costs nothing
        ground.entry.bScenarioGame = isStory;
        tap(part("GiveUp"));
        World::run(5);
        ASSERT_FALSE(boxes.shown.empty());
        EXPECT_EQ(boxes.shown.back().text, isStory ? "Ask_Giveup" : "Ask_Giveup_Paid");
    }
    EXPECT_TRUE(hud->bPauseMenu); // the player has not given up after all
    EXPECT_FALSE(Battle::Current()->LEVEL_ENDED());

    boxes.confirms = [](const BoxText&) { return true; };
    tap(part("GiveUp"));
    runUntil([] { return currentScene() == "WorldMap"; });
    EXPECT_FALSE(isBattleRepeated());
    EXPECT_EQ(LobbyMenu::current, ECurrentMenu::Adventure);
}

TEST_F(BattleMenus, AFightThatWasGivenUpAsksNothingWhileTheLoadingScreenCloses) {
    BoxScript boxes([](const BoxText&) { return true; });
    setBattleRepeated(false);
    Battle::mayContinue = [] { return true; };
    for (auto& hero : heroes) hero->characterInfo->HP = 0;
    World::run(30); // too early for the question whether other heroes fight on
    ASSERT_TRUE(boxes.shown.empty());
    tap(part("Pause"));
    tap(part("GiveUp"));
    runUntil([] { return currentScene() == "WorldMap"; });
    EXPECT_EQ(boxes.shown.size(), 1u);
}

// The loading screen needs game time to close, so the pause has to end.
TEST_F(BattleMenus, TimeGoesOnWhenAFightIsGivenUpWhileItAsksWhetherOthersFightOn) {
    BoxScript boxes;
    boxes.keepsOpen = true;
    setBattleRepeated(false);
    Battle::mayContinue = [] { return true; };
    for (auto& hero : heroes) hero->characterInfo->HP = 0;
    runUntil([&] { return !boxes.shown.empty(); });
    ASSERT_TRUE(Battle::Current()->bPause);
    Battle::Current()->Abandon();
    World::run(3);
    EXPECT_GT(timeScale(), 0);
}

TEST_F(BattleMenus, NobodyIsKeptInAFightWithoutAnEnd) {
    Tutorial::bNoTutorial = false; // a new player, who has won nothing yet
    BoxScript boxes([](const BoxText&) { return false; });
    for (const float played : {60.0f, 180.0f}) {
        Battle::Current()->SetPlayTime(played);
        tap(part("Pause"));
        EXPECT_EQ(part("GiveUpLock").isActive(), played < 180);
        tap(part("GiveUp"));
        World::run(5);
        EXPECT_EQ(boxes.shown.size(), played < 180 ? 0u : 1u);
        tap(part("Resume"));
        World::run(5);
    }
}

TEST_F(BattleMenus, StartingOverOpensThePartyScreen) {
    tap(part("Pause"));
    tap(part("Restart"));
    World::run(30);
    const Ref<Object> party = findObject(PartyScreen::panel);
    ASSERT_TRUE(party);
    EXPECT_TRUE(party->isActive());
    party->send("OnBackButton"); // the player changes his mind
    World::run(30);
    EXPECT_FALSE(party) << "closed screens are destroyed";
    tap(part("Resume"));
    World::run(5);
    EXPECT_FALSE(Battle::Current()->LEVEL_ENDED()) << "the heroes would not reach the next zone";
    EXPECT_GT(timeScale(), 0);
}

TEST_F(BattleMenus, AFullInnEndsNothing) {
    BoxScript boxes;
    ground.device.player.userinfo->heroSlotBuyCount = -10;
    tap(part("Pause"));
    tap(part("Restart"));
    World::run(5);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Text_HeroFull_Message");
    EXPECT_FALSE(Battle::Current()->LEVEL_ENDED());
}

TEST_F(BattleMenus, SomeBattlesHaveNoMenu) {
    ground.entry.world = WORLD_TYPE::GUILDRAID;
    tap(part("Pause"));
    EXPECT_FALSE(hud->bPauseMenu);
    EXPECT_TRUE(hintIsShown());
}

TEST_F(BattleMenus, SwitchesAreRememberedForTheKindOfBattle) {
    tap(part("AutoSkill"));
    tap(part("Speed"));
    EXPECT_EQ(PlayerPrefsScript::GetInt("DUNGEON_AutoSkill"), 1);
    EXPECT_EQ(PlayerPrefsScript::GetInt("DUNGEON_SpeedMode"), 1);
    EXPECT_TRUE(Battle::b2xMode());
    tap(part("Speed"));
    EXPECT_EQ(PlayerPrefsScript::GetInt("DUNGEON_SpeedMode"), 0);
    tap(part("FreeCamera"));
    EXPECT_EQ(PlayerPrefsScript::GetInt("freecam"), 1);
}

TEST_F(BattleMenus, TheTutorialKeepsItsSpeed) {
    ground.entry.Act = 0;
    fighter().bTutorialControl = true;
    tap(part("Speed"));
    EXPECT_EQ(PlayerPrefsScript::GetInt("DUNGEON_SpeedMode"), 0);
    EXPECT_FALSE(part("Speed").component<Toggle>()->isOn());
    EXPECT_TRUE(hintIsShown()) << "it must say why";
    const float time = Battle::Current()->PlayTime();
    World::run(60);
    EXPECT_EQ(Battle::Current()->PlayTime(), time) << "lessons cost no time";
}

TEST_F(BattleMenus, RepeatingEndsOnlyAfterAQuestion) {
    BoxScript boxes([](const BoxText&) { return false; });
    setBattleRepeated(true);
    hud->SetAutoStopButton(true);
    tap(part("StopButton"));
    World::run(5);
    EXPECT_TRUE(isBattleRepeated());
    boxes.confirms = [](const BoxText&) { return true; };
    tap(part("StopButton"));
    World::run(5);
    EXPECT_FALSE(isBattleRepeated());
    EXPECT_FALSE(part("StopButton").isActive());
    EXPECT_TRUE(part("AutoStop").isActive()); // this panel also lists the rewards so far, so it stays
}

} // namespace
