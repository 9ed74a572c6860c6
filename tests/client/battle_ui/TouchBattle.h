#pragma once

#include <gtest/gtest.h>

#include "client/battle/Units.h"
#include "client/battle/skills/Skill_GlobalEnemy.h"
#include "client/battle_ui/hud/LeaveSign.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Touches.h"
#include "tests/Tap.h"
#include "tests/client/battle/BattleGround.h"

namespace game {

// The first zone of a stage in its own scene, with its screen, its camera and three heroes: a fighter, a healer and a
// caster. Tests control it by touches, as a player does.
class TouchBattle : public testing::Test {
protected:
    explicit TouchBattle(int stage = 1) : ground(1, WORLD_TYPE::DUNGEON, 1, stage) {}
    void SetUp() override {
        ground.screen->object().destroyNow(); // the scene brings the game's own screen
        for (const int number : {1100, 3100, 31300}) heroes.emplace_back(ground.realHero(number, 3, 10, heroCount()));
        ground.entry.object().keep();
        for (auto& hero : heroes) hero->SetDontDestroyOnLoad(true);
        ground.enterZone(1);
        runUntil([&] {
            const Battle* battle = Battle::Current();
            return battle && battle->IsPlaying() && heroes[0]->IsReady() && heroes[1]->IsReady() &&
                   heroes[2]->IsReady() && anyAlive(battle->Monsters());
        });
        hud = UIBattleHUD::Current();
        ASSERT_TRUE(hud);
        eachAlive(Battle::Current()->Monsters(), [](PlayerController& foe) { // the monsters survive the whole test
            foe.characterInfo->HP = foe.characterInfo->HPMaximum *= 4;
        });
    }

    template <class F>
    static void runUntil(F reached) {
        for (int frame = 0; frame < 3600 && !reached(); frame++) World::frame(1.0 / 60);
        ASSERT_TRUE(reached());
    }

    static Vector2 onScreen(Vector3 place) {
        const Vector3 point = Camera::main()->worldToScreen(place);
        return {point.x, point.y};
    }
    static Vector2 bodyOf(const PlayerController& unit) { return onScreen(centreOf(unit.object())); }

    static Vector2 headOf(const PlayerController& unit) { // other units hide the head less often than the body
        return onScreen(unit.LandPosition() + Vector3{0, 0.75f * unit.RealHPBarHeight(), 0});
    }

    static void press(Vector2 point) {
        Input::feedPointer(point);
        Input::feedButton(true);
        World::frame(1.0 / 60);
    }
    static void move(Vector2 from, Vector2 to) {
        for (int i = 1; i <= 6; i++) {
            Input::feedPointer(from + (to - from) * (static_cast<float>(i) / 6));
            World::frame(1.0 / 60);
        }
    }
    static void lift() {
        Input::feedButton(false);
        World::run(2);
    }
    void drag(const PlayerController& hero, Vector2 aim) {
        const Vector2 from = headOf(hero);
        press(from);
        move(from, aim);
    }

    PlayerController& fighter() { return *heroes[0]; }
    PlayerController& healer() { return *heroes[1]; }
    PlayerController& caster() { return *heroes[2]; }
    static PlayerController& monster() {
        for (auto& object : Battle::Current()->Monsters())
            if (isAlive(object)) return *unitOf(object.get());
        throw Error("there is no monster");
    }
    // Announces a blow of the monster at this place. The blow falls after a minute.
    static Skill_GlobalEnemy& announceAt(Vector3 place, float radius = 1) {
        auto& strike = monster().object().add<Skill_GlobalEnemy>();
        strike.owner = monster();
        strike.Radius = radius;
        strike.GlobalWake = 60;
        strike.GlobalAttackCount = 1;
        Skill_Strikes::AttackInfo series;
        series.Position = place;
        series.StartTime = battleTime() + strike.GlobalWake;
        strike.SetAttackInfo(series);
        return strike;
    }
    // Returns the area of the running man, the icon above the place of an announced attack. A touch on this icon sends
    // the heroes out of that place.
    static Rect runningMan() {
        const auto* sign = findAny<LeaveSign>();
        if (!sign || !sign->Plate->isActive()) throw Error("The running man is not shown.");
        return Touches::screenRect(*sign->Plate->below<Widget>());
    }
    int heroCount() const { return static_cast<int>(heroes.size()); }

    BattleGround ground;
    std::vector<Ref<PlayerController>> heroes;
    Ref<UIBattleHUD> hud;
};

} // namespace game
