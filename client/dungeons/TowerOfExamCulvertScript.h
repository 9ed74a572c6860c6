#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class ScrollView;
class Widget;
} // namespace engine

namespace game {

class CulvertFloor;
struct CulvertInfo;
struct WorldDungeonRewardData;

// The screen of the culvert, a dungeon whose floors open one after another. Each week, only heroes of one element may
// enter.
class TowerOfExamCulvertScript : public Component {
public:
    std::vector<Ref<CulvertFloor>> StageObjects; // from the first floor on
    Ref<ScrollView> scrollView;
    Ref<Object> CurrentMarkerObj; // stands on the next floor to win
    Ref<Object> RemainDays; // contains a clock icon and RemainDaysLabel
    Ref<Label> RemainDaysLabel;
    Ref<Object> ResetTowerBtn;
    Ref<Object> ChangeDungeonIndxBtn; // not used: always hidden
    std::vector<Ref<Widget>> BuffIcons; // an icon for each element; this week's element is highlighted
    Ref<Label> BuffIntroLabel;
    DUNGEON_DIFFICULTY Difficulty = DUNGEON_DIFFICULTY::EASY;

    void Initialize();
    void OnStageClick(CulvertFloor* floor);
    void DungeonReset();
    void ChangeDungeonIndx();
    void ToLobby();
    void OnTopAgain(); // updates the floors if the player's level has changed
    void onFrame() override; // shows the time that is left, and reloads in a new week

    Shared<CulvertInfo> culvertInfo;
    int DungeonActIndx = 1;
    int lastClearStage = -1; // index of the highest cleared floor; -1: none
    bool IsChangeDungeonIndx = false; // true: the week was chosen with ChangeDungeonIndx(), not by the server
    bool bResetInit = true;           // false while a reset is under way

private:
    Task<> InitializeProcess();
    Task<> ProcessEnterDungeon(int floor);
    Task<> ProcessReset();
    Task<bool> ConfirmReset();
    void ShowWeek();
    void ShowFloors();
    void BuffIconCheck(int week);
    WorldDungeonRewardData Definition(int floor) const;
    bool IsCleared(int floor) const;

    int shownLevel = 0; // the player's level when the floors were updated
    Running<> loading;
    double lastReload = -1e9; // real time when the panel last asked the server for the new week
};

} // namespace game
