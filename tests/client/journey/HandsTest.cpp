// Tests of drags, which turn heroes and move the camp of the guild war, and of random moves during battles.
#include "client/guild/war/GuildWarCamp.h"
#include "client/heroes/HeroFigure.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/Backdrop.h"
#include "client/ui/MessageBox.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/journey/Explorer.h"

namespace game {
namespace {

struct Ground {
    const char* name;
    void (*open)();
    const char* touched;
    float (*draggedValue)(); // what a drag changes: the direction of a hero, or the position of the camera
    friend void PrintTo(const Ground& ground, std::ostream* to) { *to << ground.name; }
};

float towards(const Object& figure) { return (figure.transform().localRotation() * Vector3{0, 0, 1}).x; }

float heroesWay() {
    for (const HeroFigure& hero : componentsOf<HeroFigure>())
        if (hero.isActive() && hero.figure()) return towards(*hero.figure());
    return NAN;
}

void openHeroes() { Journey::touch("Bottom/Heroes"); }
void openBook() {
    openHeroes();
    Journey::touch("Buttons/Book");
}
void openTailor() {
    TellLobby("OpenCostumeShop");
    ASSERT_TRUE(Journey::until([] { return Journey::shown("CostumeShop") != nullptr; }));
    World::run(60);
    if (Journey::pressable("CostumePackagePurchasePopUpPanel/Close"))
        Journey::touch("CostumePackagePurchasePopUpPanel/Close");
    tap(*Journey::shown("CostumeShop")->find("Tabs")->find("Heroes"));
    World::run(30);
    Journey::touch("AllHeroes/Hero");
}
void openCamp() {
    UserDataManager& user = *UserDataManager::Instance;
    const auto founding = user.start(user.guild().CreateGuild("Bakers", true));
    ASSERT_TRUE(Journey::until([&] { return !founding.isRunning(); }));
    TellLobby("OpenGuildWar");
    Journey::touch("GuildWarLobby/Enter");
    World::run(60);
    findAny<GuildWarCamp>()->Show(true, 30); // a large guild, whose camp is wider than the screen
}

const Ground grounds[] = {
    {"Heroes", openHeroes, "Stage/Touch", heroesWay},
    {"Book", openBook, "Catalogue/Touch", heroesWay},
    {"Tailor", openTailor, "Dressing/Stage",
     [] {
         const Object* anchor = Journey::shown("CostumeShop")->component<Backdrop>()->Place()->find("Anchor");
         const Object* figure = anchor ? anchor->child(0) : nullptr;
         return figure ? towards(*figure) : NAN;
     }},
    {"WarCamp", openCamp, "GuildWar/Ground",
     [] {
         const GuildWarCamp* camp = findAny<GuildWarCamp>();
         return camp ? camp->view->transform().localPosition().x : NAN;
     }},
};

struct HandsTest : testing::TestWithParam<Ground> {
    Journey player;
    BoxScript boxes;
};
INSTANTIATE_TEST_SUITE_P(Turn, HandsTest, testing::ValuesIn(grounds), [](auto& test) { return test.param.name; });

TEST_P(HandsTest, WhatThePlayerDrags) {
    const Ground& ground = GetParam();
    ground.open();
    // Looks for a point at which nothing covers the ground.
    Vector2 from;
    ASSERT_TRUE(Journey::until([&] {
        for (float x = 200; x < 1100; x += 40)
            for (float y = 200; y < 600; y += 40)
                if (const Object* there = Touches::at({x, y}); there && there->path().ends_with(ground.touched)) {
                    from = {x, y};
                    return !std::isnan(ground.draggedValue());
                }
        return false;
    }));
    World::run(60);
    const float before = ground.draggedValue();
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Moved, TouchPhase::Ended}) {
        Input::feedTouch(0, phase, from - Vector2{phase == TouchPhase::Began ? 0.0f : 60.0f, 0});
        World::run(2);
    }
    World::run(30);
    EXPECT_GT(std::abs(ground.draggedValue() - before), 0.1f);
}

TEST(Hands, SteerBattlesThatComeToAnEnd) {
    Journey player;
    Explorer explorer;
    int ended = 0;
    Battle* counted = nullptr;
    explorer.arrived = [&](auto&) {
        if (ResultScript::Current && std::exchange(counted, Battle::Current()) != Battle::Current()) ended++;
    };
    Random dice(std::getenv("SEED") ? std::strtoull(std::getenv("SEED"), nullptr, 10) : 1);
    const int fights = std::getenv("FIGHTS") ? std::atoi(std::getenv("FIGHTS")) : 1;
    for (int fight = 0; fight < fights && !HasFatalFailure(); fight++) {
        UserDataManager::Instance->userinfo->dungeonCost = 100;
        player.choose(WORLD_TYPE::DUNGEON, dice.range(1, 4), dice.range(1, 9));
        player.setOut();
        explorer.wander(40, dice);
        explorer.leave();
    }
    for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
    std::printf("%d fights, %d results\n", fights, ended);
}

} // namespace
} // namespace game
