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

// The culvert: floors below the tower, each of which opens the next. Each week only heroes of one element may enter.
// The player can pay crystals to close all floors, so that he can win their rewards again.
class TowerOfExamCulvertScript : public Component {
public:
    std::vector<Ref<CulvertFloor>> StageObjects; // from the first floor on
    Ref<ScrollView> scrollView;
    Ref<Object> CurrentMarkerObj; // stands on the next floor to win
    Ref<Object> RemainDays; // the clock and RemainDaysLabel
    Ref<Label> RemainDaysLabel;
    Ref<Object> ResetTowerBtn;
    Ref<Object> ChangeDungeonIndxBtn; // shows other weeks, for developers; always hidden
    std::vector<Ref<Widget>> BuffIcons; // the elements by week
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
    bool IsChangeDungeonIndx = false; // ChangeDungeonIndx has chosen the week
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
