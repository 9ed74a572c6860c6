#pragma once

#include <string>
#include <vector>

#include "client/battle/entry/EnterStageScript.h"
#include "client/data/GameDataTable.h"
#include "client/presentation/SoundManager.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/core/Template.h"
#include "engine/widgets/Localization.h"
#include "tests/client/journey/Journey.h"

namespace game {

// Plays scenes in the packaged game. Tests write scenes as rows of the table "scenario_new", from the column MainValue
// on:
//
//     play("CharacterOn,A,H001100_Knight_Red,0_0,1_0,,,2\n"
//          "Speech,A,H001100_Knight_Red,,Hello,L");
//
// play() puts a forest before these rows and a long pause after them. It returns when the forest has loaded.
struct StoryStage : testing::Test {
    static constexpr int act = 50; // the game has no such act
    static constexpr double frame = 1 / 60.0;
    Journey journey;

    ScenarioPlayer& story() const { return *ScenarioPlayer::Current(); }

    static Shared<EnterStageScript::CScenarioPartyInfo> party() {
        auto info = make<EnterStageScript::CScenarioPartyInfo>();
        info->enterParty = Journey::party();
        info->characterDict = UserDataManager::Instance->charInfo;
        return info;
    }
    static void begin(int act, int stage, SCENE_TYPE type, DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY,
                      Shared<EnterStageScript::CScenarioPartyInfo> who = party()) {
        EnterStageScript& loader = World::make("Loader").add<EnterStageScript>();
        loader.scenarioPrefab = loadTemplate("story/ScenarioPlayer");
        loader.DoScenario(WORLD_TYPE::DUNGEON, act, stage, difficulty, type, who);
    }

    // Adds a scene to the tables, and returns the number of its stage.
    int write(const std::string& rows) {
        write(act, ++stages, rows);
        return stages;
    }
    static void write(int act, int stage, const std::string& rows) {
        std::string text =
            "World,Difficulty,Act,Stage,SceneType,MainValue,Identity,SubValue01,SubValue02,SubValue03,"
            "SubValue04,SubValue05,Time\n";
        for (auto& row : split(rows, '\n')) text += format("DUNGEON,EASY,{0},{1},PRE,{2}\n", act, stage, row);
        auto tables =
            std::exchange(GameDataTable::LoadGameData, [&](const std::string&) { return std::optional(text); });
        GameDataTable::Instance().Initialize_Scenario();
        GameDataTable::LoadGameData = std::move(tables);
    }
    ScenarioPlayer& play(const std::string& rows) {
        begin(act, write(place + ("\n" + rows) + "\nWait,,,,,,,99"), SCENE_TYPE::PRE);
        EXPECT_TRUE(Journey::until([this] { return story().row >= 2; })) << "the place does not appear";
        return story();
    }
    // Runs the game until the next row begins. Returns the seconds that this has taken.
    double untilNextRow() const {
        const int row = story().row;
        int frames = 0;
        for (; story().row == row && frames < 3600; frames++) World::frame(frame);
        return frames * frame;
    }
    static void wait(double seconds) { World::run(seconds / frame, frame); }
    static void press() { Input::tap({100, 300}); }

    static constexpr const char* place = "Scene,,001_Forest/Forest,black";

private:
    int stages = 0;
};

} // namespace game
