#pragma once

#include <array>
#include <string>

#include "client/data/Enumerations.h"

namespace game {

// A step of the story that plays before or after a stage.
struct CScenarioClipData {
    using SCENE_TYPE = game::SCENE_TYPE;
    MEMBER_ENUM(SCENE_FUNC, None, BGMOn, Scene, CharacterOn, CharacterAnim, CharacterOff, CharacterMove, Speech,
                Narraition, EventImage, BGMOff, Screen, BackScreen, EnterStage, GoWorld, EnvOption, SceneShake, Wait,
                CameraZoom, PlaySound, AnimPause, AnimResume, AnimWait, ActiveGameObject, StageCaption, ChapterName,
                ChapterFinish, GoWorldForReplay)

    WORLD_TYPE World{};
    DUNGEON_DIFFICULTY Difficulty{};
    int Act = 0;
    int Stage = 0;
    SCENE_TYPE SceneType{};
    SCENE_FUNC MainValue{}; // what the clip does
    std::string Identity;
    std::string SubValue01, SubValue02, SubValue03, SubValue04, SubValue05;
    float Time = 0;

    // The clips of one stage share a key such as DUNGEON_HARD_2_5_POST.
    static std::string GetMainKey(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act, int stage, SCENE_TYPE type);
    std::string GetMainKey() const { return GetMainKey(World, Difficulty, Act, Stage, SceneType); }
};

// The heroes that a stage of the story lends to the player. Its id is that of the stage.
struct CScenarioHeroData {
    struct ScenarioHero {
        int Id = 0; // hero number, 0 for none
        int Star = 0;
        int Level = 0;
        int SkillLv01 = 0;
        int SkillLv02 = 0;
    };

    int id = 0;
    std::array<ScenarioHero, 5> heroes;
    int ScenarioHeroCoolTime = 0; // minutes of rest after use
};

// A step of the tutorial.
struct TutorialData {
    int ID = 0;
    std::string TriggerEvent;
    std::string Condition;
    std::string Description_Nimue;
    std::string NimueType;
    std::string Description_Hand;
    std::string Description_Banner;
    std::string Behavior;
    std::string BehaviorValue;
    std::string TouchType;
    bool AutoNext = false;
    std::string HideEvent;
    std::string ScreenData;
};

// What a hero says in its speech bubble; the line of hero number 0 is everybody else's.
struct TalkBoxData {
    std::string id;
    int vNum = 0;
    std::string Key; // of the text
};

// Announces a part of the game when it opens.
struct CContentsOpenFlagData {
    using OPEN_FLAG = game::OPEN_FLAG;

    int id = 0;
    OPEN_FLAG flag{};
    std::string localKey; // of the notice
    WORLD_TYPE world{};   // the stage whose first clear opens it
    DUNGEON_DIFFICULTY difficulty{};
    int act = 0;
    int stage = 0;
    int value00 = 0; // the player level that opens it
};

} // namespace game
