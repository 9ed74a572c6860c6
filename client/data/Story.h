#pragma once

#include <array>
#include <string>

#include "client/data/Enumerations.h"

namespace game {

// A step of the story before or after a stage.
struct CScenarioClipData {
    using SCENE_TYPE = game::SCENE_TYPE;
    MEMBER_ENUM(SCENE_FUNC, None, BGMOn, Scene, CharacterOn, CharacterAnim, CharacterOff, CharacterMove, Speech,
                Narraition, EventImage, BGMOff, Screen, BackScreen, EnterStage, GoWorld, EnvOption, SceneShake, Wait,
                CameraZoom, PlaySound, AnimPause, AnimResume, AnimWait, ActiveGameObject, StageCaption, ChapterName,
                ChapterFinish, GoWorldForReplay, CharacterHold)

    WORLD_TYPE World{};
    DUNGEON_DIFFICULTY Difficulty{};
    int Act = 0;
    int Stage = 0;
    SCENE_TYPE SceneType{};
    SCENE_FUNC MainValue{}; // what happens in this step
    std::string Identity;
    std::string SubValue01, SubValue02, SubValue03, SubValue04, SubValue05;
    float Time = 0;

    // Returns the key that all clips of a scene share, for example DUNGEON_HARD_2_5_POST.
    static std::string GetMainKey(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act, int stage, SCENE_TYPE type);
    std::string GetMainKey() const { return GetMainKey(World, Difficulty, Act, Stage, SceneType); }

    int Speaker() const; // number of the hero who speaks; 0: nobody, or somebody without a number
};

bool playsInStory(int vnum); // whether any form of this hero speaks in a scene

// The guest heroes of a story stage. `id` is the id of the stage.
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
    int ScenarioHeroCoolTime = 0; // minutes until a used hero is available again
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

    // Texts of the step in the player's language. Empty: the step has none.
    std::string NIMUE_TALK() const;
    std::string HAND_TALK() const;
    std::string BANNER() const;
};

// The speech bubble of a hero. The row with hero number 0 is for all heroes without a row of their own.
struct TalkBoxData {
    std::string id;
    int vNum = 0;
    std::string Key; // localisation key
};

// A feature that the player unlocks with his first victory on a stage, or with a new level.
struct CContentsOpenFlagData {
    using OPEN_FLAG = game::OPEN_FLAG;

    int id = 0;
    OPEN_FLAG flag{};
    std::string localKey; // localisation key of the message that the feature is unlocked
    // The stage whose first clear unlocks the feature.
    WORLD_TYPE world{};
    DUNGEON_DIFFICULTY difficulty{};
    int act = 0;
    int stage = 0;
    int value00 = 0; // the player level that unlocks the feature
};

} // namespace game
