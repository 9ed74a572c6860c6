#pragma once

#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/dungeons/DungeonListBaseSlot.h"
#include "client/lobby/Greetings.h"
#include "client/lobby/WorldMapScript.h"
#include "client/records/LobbyRecords.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "engine/core/Template.h"
#include "engine/widgets/Label.h"
#include "tests/Tap.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/model/TestUserData.h"

namespace game {

// A lobby for tests that open the panels of dungeons, with the game's own tables. The test calls reach() for each stage
// that the player has reached.
struct Dungeons : testing::Test {
    Emulation device;
    TestUserData& player = TestUserData::make();
    Object& root = clone(*loadTemplate("theme/Root"));
    BoxScript boxes; // agrees to every question

    Dungeons() {
        Lessons::areOn = false; // tutorial steps would cover the list
        DateTime::setClock(DateTime(2026, 12, 23, 12));
        // While WorldMapScript is disabled, it can open the entry panel of a stage, but loads no town.
        root.add<WorldMapScript>().Component::setEnabled(false);
    }
    ~Dungeons() override {
        DateTime::setClock({});
        Lessons::areOn = true;
    }

    static DateTime tomorrow() { return UserDataManager::Now().addDays(1); }
    void reach(WORLD_TYPE world, int act, int stage, bool isCleared = false, DateTime until = tomorrow(),
               DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY) {
        Shared<ActInfo>& known = (*player.GetActInfos(world))[UserDataManager::GetActKey(world, act, difficulty)];
        if (!known) known = make<ActInfo>();
        auto progress = make<StageInfo>();
        progress->clear = isCleared;
        progress->closeDate = until;
        known->stageInfos.set(std::to_string(stage), progress);
    }

    template <class T, class... Arguments>
    T& open(const std::string& name, Arguments... arguments) {
        T& panel = *OpenScreen<T>(name);
        panel.Initialize(arguments...);
        World::run(30);
        return panel;
    }

    // Returns the stage whose entry panel is shown, such as "PROP-3-1", or "" if there is none.
    static std::string entered() {
        Object* shown = findObject("EnterGamePanel");
        if (!shown) return "";
        const auto& panel = *shown->component<BattleEnterInfoScript>();
        return format("{0}-{1}-{2}", enumText(panel.world), panel.act, panel.stage);
    }
    std::string lastBox() const { return boxes.shown.empty() ? "" : boxes.shown.back().text; }
};

} // namespace game
