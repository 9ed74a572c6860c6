#pragma once

#include <gtest/gtest.h>

#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/draw/Camera.h"
#include "tests/client/battle/BattleGround.h"

namespace game {

// A battle with its HUD, but without scenery. Tests create the units.
class HudGround : public testing::Test {
protected:
    explicit HudGround(WORLD_TYPE world = WORLD_TYPE::DUNGEON, int act = 1, int stage = 1)
        : ground(1, world, act, stage) {
        ground.screen->object().destroyNow();
        Object& view = World::make("Camera");
        view.setTag("MainCamera");
        view.add<Camera>();
        view.transform().setPosition({0, 2, -9});
    }
    UIBattleHUD& makeHud() {
        Object& root = clone(*loadTemplate("BattleHUD"));
        root.setName("UI Root");
        hud = root.component<UIBattleHUD>();
        return *hud;
    }
    // Starts the battle with the units that the test has created. They stay where they are.
    Battle& begin() {
        Battle& battle = ground.begin(true);
        World::run(2);
        for (auto& [unit, bar] : hud->characterBars) unit->SetStayMode(true);
        return battle;
    }
    template <class T>
    static T& part(const Ref<Object>& of, std::string_view name) {
        return *of->find(name)->component<T>();
    }

    BattleGround ground;
    Ref<UIBattleHUD> hud;
};

} // namespace game
