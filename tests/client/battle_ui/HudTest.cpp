#include <map>

#include "client/battle_ui/hud/SkillButton.h"
#include "client/battle_ui/statistics/UIWorldBossImmuneInfo.h"
#include "client/model/Tutorial.h"
#include "client/settings/RepeatedBattle.h"
#include "client/social/chat/ChatScript.h"
#include "engine/core/Application.h"
#include "engine/core/Time.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Touches.h"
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
        setBattleRepeated(!endsHere);
        PlayerPrefsScript::SetInt("RetryAfter20Min", ignoresTime);
        battle.SetPlayTime(time);
        hud->SetPickDragMode(true);
        hud->onFrame();
        EXPECT_EQ(results(), expected) << endsHere << ignoresTime << time;
    }
    hud->onFrame();
    hud->object().send("ShowResult", static_cast<int>(Battle::LOSE)); // the heroes die while the result is shown
    EXPECT_EQ(results(), 1);
    World::run(2);
    EXPECT_GT(timeScale(), 0.5f) << "no finger holds the time of the result";
}

TEST_F(Hud, APauseMakesSlowMotionNoLonger) {
    Battle& battle = begin();
    const auto framesOfIt = [&](bool isPaused) {
        battle.SetSlomo(0.05f, 1, false);
        World::run(3);
        if (isPaused) {
            hud->OpenPauseMenu();
            World::run(10);
            hud->ClosePauseMenu();
        }
        int frames = 3;
        for (; battle.IsSlomo() && frames < 900; frames++) World::frame(1.0 / 60);
        return frames;
    };
    const int usual = framesOfIt(false);
    EXPECT_NEAR(framesOfIt(true), usual, 5);
}

TEST_F(Hud, LeavingTheGamePausesIt) {
    begin();
    bool& isChatting = ChatScript::IsOpened;
    auto pauses = [&](bool isRepeated) {
        setBattleRepeated(isRepeated);
        hud->onFrame();
        return hud->bPauseMenu;
    };
    World::setFocused(false);
    EXPECT_FALSE(pauses(false)) << "nobody has used the window";
    Application::noteUse();
    EXPECT_FALSE(pauses(true));
    isChatting = true;
    EXPECT_FALSE(pauses(false));
    isChatting = false;
    ground.entry.world = WORLD_TYPE::GUILDRAID;
    EXPECT_FALSE(pauses(false));
    ground.entry.world = WORLD_TYPE::DUNGEON;
    EXPECT_TRUE(pauses(false)) << "also if the fight begins while the player is away";
    hud->ClosePauseMenu();
    EXPECT_FALSE(pauses(false)) << "a click on the button may come before the focus";
    World::setFocused(true);
    EXPECT_FALSE(pauses(false));
    World::setPaused(true); // the window is minimised
    EXPECT_TRUE(pauses(false));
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

// A party can have empty places, so the index of a hero's place can differ from the index of his button.
TEST_F(Hud, AHeroOfTheReserveTakesThePlaceOfTheFallen) {
    PlayerController &first = ground.hero(1100, 10, 1), &fallen = ground.hero(3100, 10, 3);
    begin();
    fallen.hud->ResetSelectionMarker(3);
    fallen.object().destroyNow();
    PlayerController& next = ground.hero(11100, 10, 3);
    hud->ResetPlayer(3, next, "");
    World::run(30);
    EXPECT_EQ(hud->characters, (std::vector<Ref<Object>>{first.object(), next.object()}));
    EXPECT_EQ(hud->skillButtons[0]->component<SkillButton>()->pc, &first);
    EXPECT_EQ(hud->skillButtons[1]->component<SkillButton>()->pc, &next);
    Input::feedButton(true);
    World::run(2);
    for (auto* hero : {&first, &next}) {
        hud->pickingObject = hero->object();
        hud->UpdateSelectionMarker();
        const Ref<Object>& marker = hud->selectionMarkers[hero == &next];
        EXPECT_EQ(marker->parent(), &hero->object());
        EXPECT_TRUE(marker->isShown());
    }
}

TEST_F(Hud, TheEndOfTheFightEndsWhatAFingerBegan) {
    PlayerController &healer = ground.hero(3100, 10, 0), &friendly = ground.hero(1100, 10, 1);
    for (const bool onHero : {true, false}) {
        Battle& battle = begin();
        Input::feedPointer({640, 660});
        Input::feedButton(true);
        World::run(2);
        Input::feedPointer({600, 600});
        World::run(3);
        EXPECT_TRUE(hud->DragRect->object().isShown());
        if (onHero) {
            hud->pickingObject = healer.object();
            hud->SetPickDragMode(true);
            hud->SpawnPortrait(friendly.object(), false, {});
        }
        battle.TestGame = false;
        World::run(60);
        EXPECT_TRUE(hud->choiceTargets.empty());
        EXPECT_TRUE(hud->portraits.empty());
        EXPECT_FALSE(hud->DragRect->object().isShown());
        Input::feedButton(false);
        battle.object().destroyNow();
    }
}

// What always stays on the screen during a fight against a boss must not overlap.
TEST(HudLayout, PiecesKeepApartOnAnyScreen) {
    struct Ground : HudGround {
        explicit Ground(WORLD_TYPE world) : HudGround(world) { makeHud(); }
        void TestBody() override {}
        std::map<std::string, Rect> pieces() {
            std::map<std::string, Rect> found;
            for (const char* name :
                 {"Clock", "Boss", "Chests/Frame", "Pause", "AutoSkill", "Speed", "FreeCamera", "Total"})
                if (Object* piece = hud->object().find(name); piece && piece->isActive())
                    found[name] = Touches::screenRect(*piece->component<Widget>());
            for (auto& plate : hud->skillButtons)
                found[std::string(plate->name())] = Touches::screenRect(*plate->component<Widget>());
            return found;
        }
        using HudGround::begin;
        using HudGround::ground;
        using HudGround::hud;
    };
    for (const float width : {960.0f, 1200.0f, 1280.0f, 1600.0f})
        for (const auto& [world, heroes] : {std::pair(WORLD_TYPE::DUNGEON, 5), std::pair(WORLD_TYPE::WORLDBOSS, 6)}) {
            Graphics::resize(static_cast<int>(width), 720);
            Ground battle(world);
            for (int i = 0; i < heroes; i++) battle.ground.realHero(1100, 3, 10, i);
            battle.ground.monster(902100, 10, 0).Boss = true;
            battle.begin();
            battle.hud->OpenBox(3);
            World::run(5);
            const auto pieces = battle.pieces();
            EXPECT_GE(pieces.size(), static_cast<size_t>(heroes + 6));
            for (auto& [name, place] : pieces) {
                EXPECT_TRUE(place.x >= 0 && place.y >= 0 && place.right() <= width && place.top() <= 720)
                    << name << " leaves the screen of " << width << ": " << place.x << "," << place.y << " "
                    << place.width << "x" << place.height;
                for (auto& [other, taken] : pieces)
                    if (name < other) EXPECT_FALSE(place.grown(-1).meets(taken)) << name << other << width;
            }
        }
    Graphics::resize(1280, 720);
}

// The tutorial explains the golden cat a second after it has come. By then, it may be caught, or the last monster of
// the zone may be dead.
TEST_F(Hud, TheTutorialExplainsAGoldenCatWhileItCanBeCaught) {
    Battle& battle = begin();
    int times = 0;
    setBattleRepeated(false);
    Tutorial::notice = [&](std::string_view event) { times += event == "EVENT_GOLDENCAT_APPEAR"; };
    hud->object().send("TutorEventTimer_Cat");
    EXPECT_EQ(times, 1);
    battle.KillTheCat = true;
    hud->object().send("TutorEventTimer_Cat");
    battle.KillTheCat = battle.TestGame = false; // without TestGame, IsPlaying() is false, as after a won zone
    hud->object().send("TutorEventTimer_Cat");
    EXPECT_EQ(times, 1);
}

TEST_F(Hud, TheBossIsAnnouncedAfterTheBanner) {
    Battle& battle = begin();
    battle.TestGame = false; // IsPlaying() is false now, as in the opening of a battle
    PlayerController& king = ground.monster(902100, 10, 0);
    king.Boss = true;
    World::run(2);
    Object& plate = *hud->bossContainer->find("Arrival");
    EXPECT_FALSE(plate.isShown());
    hud->object().send("GameStart");
    battle.TestGame = true;
    World::run(30);
    EXPECT_TRUE(hud->StartLabel->find("Word")->isActive());
    EXPECT_FALSE(plate.isShown());
    World::run(60);
    EXPECT_FALSE(hud->StartLabel);
    EXPECT_TRUE(plate.isActive());
    EXPECT_EQ(plate.find("Title")->component<Label>()->text, localized(king.characterInfo->NAME));
    World::run(60 * 3);
    EXPECT_FALSE(plate.isShown());
}

TEST_F(Hud, ShowsWhatTheWorldBossIsImmuneTo) {
    World::run(1);
    const auto shown = [&] {
        std::vector<std::string> names;
        for (auto& icon : hud->worldBossImmuneInfo->immuneList)
            if (icon->object().isShown()) names.push_back(icon->name);
        return names;
    };
    hud->SetImmune(0b1111); // there is no icon for magic
    const auto three = shown();
    EXPECT_EQ(three.size(), 3u);
    hud->SetImmune(0b1000);
    EXPECT_EQ(shown(), std::vector{three[2]});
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
