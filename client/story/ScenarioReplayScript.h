#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Object.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
} // namespace engine

namespace game {

class ScenarioReplayScript;

// A row in the list of seen stories: the scenes of a stage that the player can watch again, or all scenes of an act.
class ScenarioReplaySlot : public Component {
public:
    Ref<Label> StageTitle;
    Ref<Object> PlayButton, LockButton;
    Ref<Object> LockDesc; // says why the scene is locked
    Ref<ScenarioReplayScript> ScenarioReplayScript;
    int act = 0, stage = 0;
    DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY;
    bool playAll = false;

    void Initialize(int act);
    void Initialize(int act, int stage, DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY);
    void Enable();
    void Disable();
    void OnPlay();
    void OnLock();

private:
    Task<> HideDesc();
    Running<> lockDescProcess;
};

// The list of seen stories, with a page for each act. After a replay it opens at the same page.
class ScenarioReplayScript : public Component {
public:
    Ref<Label> ActNumber, ActTitle;
    Ref<Object> PrevButton, NextButton;
    Ref<ScrollView> ScenarioSlotGridView;
    Ref<Grid> ScenarioSlotGrid;
    Ref<ScenarioReplaySlot> ScenarioSlotBase;
    Ref<Object> scenarioPrefab; // the template with a ScenarioPlayer
    std::vector<Ref<ScenarioReplaySlot>> ScenarioSlotList; // the first slot plays all scenes of the act
    int currentAct = 0; // 0: the prologue

    static constexpr const char* lastAct = "ScenarioReplayLastAct"; // setting that stores the act to show first
    static inline bool isOverMap = false; // the replay was started from the story's map, and returns to the map
    static void ReopenOverMap(); // opens the list again after a replay that was started from the map

    void Initialize();
    void SetAct(int act);
    void OnPrev() { SetAct(currentAct - 1); }
    void OnNext() { SetAct(currentAct + 1); }
    void OnClose();
    void Play(const ScenarioReplaySlot& chosen);

private:
    ScenarioReplaySlot& SlotAt(size_t index);
    void Leave();
};

} // namespace game
