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

// The floors below the tower. Each week one element may enter. Each floor opens the next; crystals close them all, so
// that the player can win again.
class TowerOfExamCulvertScript : public Component {
public:
    std::vector<Ref<CulvertFloor>> StageObjects; // from the first one on
    Ref<ScrollView> scrollView;
    Ref<Object> CurrentMarkerObj; // stands on the next floor
    Ref<Object> RemainDays; // a clock and the label
    Ref<Label> RemainDaysLabel;
    Ref<Object> ResetTowerBtn;
    Ref<Object> ChangeDungeonIndxBtn; // for trying out other weeks; no button shows it
    std::vector<Ref<Widget>> BuffIcons; // an element for each week
    Ref<Label> BuffIntroLabel;
    DUNGEON_DIFFICULTY Difficulty = DUNGEON_DIFFICULTY::EASY;

    void Initialize();
    void OnStageClick(CulvertFloor* floor);
    void DungeonReset();
    void ChangeDungeonIndx();
    void ToLobby();
    void OnTopAgain(); // a new level opens floors
    void onFrame() override; // the time that is left; then a new week begins

    Shared<CulvertInfo> culvertInfo;
    int DungeonActIndx = 1;
    int lastClearStage = -1; // index; -1: none
    bool IsChangeDungeonIndx = false; // the act has been chosen by hand
    bool bResetInit = true;           // a reset may begin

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

    int shownLevel = 0; // of the player
    Running<> loading;
    double lastReload = -1e9; // because the week was over
};

} // namespace game
