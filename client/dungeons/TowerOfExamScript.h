#pragma once

#include <vector>

#include "client/data/Stages.h"
#include "engine/core/Task.h"

namespace engine {
class Area;
class Button;
class Label;
class TweenScale;
} // namespace engine

namespace game {

// The reward at a door of the tower. It pulses as long as it can be won, and turns pale after that.
class TowerOfExamSlotRewardScript : public Component {
public:
    MEMBER_ENUM(OpenCondition, CLOSE, OPEN, CLEAR);

    // If tweenScale or uiPanel is unset, Initialize takes it from this object.
    Ref<TweenScale> tweenScale;
    Ref<Area> uiPanel;
    OpenCondition SlotCondition = OpenCondition::CLEAR;

    void Initialize(OpenCondition con);
    void ConditionEffect();
};

// The door to one floor of the tower.
class TowerOfExamSlot : public Component {
public:
    Ref<Object> closeDoor, openDoor, clear, currentObj;
    Ref<Object> levelLock; // has a label with the required player level
    std::vector<Ref<Label>> floorLabels;
    Ref<TowerOfExamSlotRewardScript> RewardScript; // unset: taken from this object's descendants

    void Initialize(const WorldDungeonRewardData& data);
    void SetFloor(const std::string& floor);

    WorldDungeonRewardData dungeonData;
};

// An older screen of the tower, with a door for each floor. Only the developers' console opens it.
class TowerOfExamScript : public Component {
public:
    std::vector<Ref<TowerOfExamSlot>> slots;
    Ref<Object> linePoints; // the lines behind the doors; hidden while the doors are loading
    Ref<Label> RemainDaysLabel;

    void Initialize() { start(RefreshProcess()); }
    void OnRefresh() { start(RefreshProcess()); }
    void OnEnterDungeon(Object* button) { start(ProcessEnterDungeon(button)); }
    void ToLobby();
    void OnNextStep() {}
    static void IsCheck(int stage, WORLD_TYPE world, int act, int number, DUNGEON_DIFFICULTY difficult, int lockLv,
                        bool& bLockLevel, bool& bClear);

private:
    Task<> RefreshProcess();
    Task<> ProcessEnterDungeon(Ref<Object> button);
};

} // namespace game
