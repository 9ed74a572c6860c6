#include "client/battle/dangers/CoinController.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Touches.h"
#include "tests/client/battle_ui/HudGround.h"

using namespace game;

namespace {

struct Panels : HudGround {
    Panels() { makeHud(); }
};

TEST_F(Panels, HeadsAreFoundWithinTheScreen) {
    PlayerController& hero = ground.hero(1100, 10, 0);
    begin();
    const auto wide = static_cast<float>(Graphics::width()), unit = static_cast<float>(Graphics::height()) / 720;
    struct Case {
        Vector3 place;
        float scale;
        std::optional<float> x, y;
    };
    for (const auto& [place, scale, x, y] :
         {Case{{-20, 0, 0}, 1, 45 * unit, {}}, Case{{20, 0, 0}, 1, wide - 45 * unit, {}},
          Case{{0, 0, 0}, 9, {}, 650 * unit}}) {
        hero.transform().setPosition(place);
        hero.transform().setLocalScale(Vector3::one() * scale);
        const Vector3 point = hud->GetHPScreenPoint(hero);
        EXPECT_FLOAT_EQ(point.x, x.value_or(point.x));
        EXPECT_FLOAT_EQ(point.y, y.value_or(point.y));
        EXPECT_GE(point.y, 50 * unit);
    }
}

TEST_F(Panels, TheWordAtTheFingerStaysInThePicture) {
    begin();
    const auto wide = static_cast<float>(Graphics::width()), high = static_cast<float>(Graphics::height());
    for (const Vector2 finger : {Vector2{0, 0}, Vector2{wide, high}, Vector2{wide / 2, high / 2}}) {
        Input::feedPointer(finger);
        hud->ShowThinkBox("Text_Battle_OrderGo", Color());
        const Rect word = Touches::screenRect(*hud->ThinkBox->component<Label>());
        EXPECT_TRUE(Rect(0, 0, wide, high).contains(word.centre()));
        EXPECT_FALSE(word.contains(finger));
    }
    hud->HideThinkBox();
    EXPECT_FALSE(hud->ThinkBox->isShown());
}

TEST_F(Panels, WarningsLastUntilTheLastCall) {
    begin();
    auto& line = *hud->skillWarningLine;
    hud->SetWarningLine({-1, 0, 0}, {3, 0, 0}, 1);
    World::run(30);
    EXPECT_NEAR(line.transform().scale().y, 4, 0.01f);
    EXPECT_NEAR(line.transform().position().x, 1, 0.01f);
    const float out = line.transform().localScale().x;
    EXPECT_GT(out, hud->skillWarningLine_OriginalScale.x * 0.8f);
    hud->SetWarningLine({0, 0, 0}, {0, 0, 2}, 1); // the line is moved, and does not fade in again
    EXPECT_FLOAT_EQ(line.transform().localScale().x, hud->skillWarningLine_OriginalScale.x);
    hud->SetWarningMarker({1, 0, 1}, 2, 1);
    World::run(50);
    EXPECT_TRUE(line.isShown());
    EXPECT_TRUE(hud->skillWarningMarker->isShown());
    World::run(50);
    EXPECT_FALSE(line.isShown());
    EXPECT_FALSE(hud->skillWarningMarker->isShown());
}

TEST_F(Panels, AWarningOutlastsTheEndOfTheOneBefore) {
    begin();
    hud->SetWarningLine({-1, 0, 0}, {3, 0, 0}, 0.5f);
    hud->SetWarningMarker({1, 0, 1}, 2, 0.5f);
    World::run(35);
    hud->SetWarningLine({-1, 0, 0}, {3, 0, 0}, 2);
    hud->SetWarningMarker({1, 0, 1}, 2, 2);
    World::run(60);
    EXPECT_TRUE(hud->skillWarningMarker->isShown());
    EXPECT_TRUE(hud->skillWarningLine->isShown());
    EXPECT_GT(hud->skillWarningLine->transform().localScale().x, hud->skillWarningLine_OriginalScale.x * 0.8f);
}

TEST_F(Panels, TheBoardClearsAwayAndComesBack) {
    begin();
    EXPECT_TRUE(hud->BlackBoard->isShown());
    World::run(2);
    EXPECT_GE(hud->BlackBoard->findPath("Wipe/Sheet")->component<Widget>()->height, 720);
    World::run(70);
    EXPECT_FALSE(hud->BlackBoard->isShown());
    hud->SetBlackBoard(false);
    World::run(120);
    EXPECT_TRUE(hud->BlackBoard->isShown());
}

struct CatDungeon : HudGround {
    CatDungeon() : HudGround(WORLD_TYPE::GOLDENCAT) { makeHud(); }
};
TEST_F(CatDungeon, CoinsRunUpToTheLastHit) {
    begin();
    EXPECT_TRUE(hud->GoldencatCoinContainer->isShown());
    int before = 0;
    for (int coins : {100, 250}) {
        hud->SetGoldencatCoin(coins);
        for (int i = 0; i < 66; i++) {
            World::run(1);
            EXPECT_GE(hud->goldencat_CurrentCoins, before);
            EXPECT_LE(hud->goldencat_CurrentCoins, coins);
            before = hud->goldencat_CurrentCoins;
        }
        EXPECT_EQ(hud->GoldencatCoinLabel->text, std::to_string(coins));
    }
}

TEST_F(CatDungeon, ATouchPicksACoin) {
    begin();
    Object& coin = World::make("Coin");
    coin.setTag("Item");
    const Ref<CoinController> lying = coin.add<CoinController>();
    World::run(1);
    Input::feedTouch(0, TouchPhase::Began, Camera::main()->worldToScreen(coin.transform().position()).xy());
    World::run(2);
    EXPECT_TRUE(lying->picked);
}

struct Arena : HudGround {
    Arena() : HudGround(WORLD_TYPE::ARENA_OFFENSE) {}
};
TEST_F(Arena, BothPartiesAreNamed) {
    for (const auto& [name, shown] : {std::pair("Grob", "Grob"), std::pair("", "TargetName Find fail")}) {
        ground.entry.arenaOpponentName = name;
        makeHud().ZonePanelArenaSetting();
        EXPECT_EQ(part<Label>(hud->ArenaZone, "TargetName").text, shown);
        EXPECT_EQ(part<Label>(hud->ArenaZone, "MyName").text, ground.device.player.userinfo->username);
        hud->object().destroyNow();
    }
}

} // namespace
