#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Scene.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

class FriendRankInfoSlot;
class FriendStageInfoSlot;
class PrefabLoadManager;
class TowerFloor;
class TowerMyInfoScript;
class TowerRankingScript;
class TowerScrollScript;
class TowerStageFriendInfo;
class TowerView;
struct FriendStageInfo;
struct TowerInfo;
struct WorldDungeonRewardData;

// The tower, whose floors open one after the other. After some days a new tower begins, with all floors closed. The
// panel shows the friends on each floor, the best players and the player's own record.
class TowerScript : public Component, public Preparable {
public:
    Ref<TowerFloor> FloorBase;                 // hidden; copied for each floor
    std::vector<Ref<TowerFloor>> StageObjects; // from the first floor on; made when the tower is first shown
    Ref<TowerScrollScript> Scroll;
    Ref<TowerRankingScript> TowerRankingObj;
    std::vector<Ref<FriendRankInfoSlot>> RankInfoSlots; // the best three players
    Ref<Object> RankInfoEmpty;
    Ref<TowerStageFriendInfo> FriendInfo;
    DUNGEON_DIFFICULTY Difficulty = DUNGEON_DIFFICULTY::EASY;
    Ref<Label> ResetNoticeLabel;
    Ref<Object> ResetNoticeObj;
    Ref<Object> CurrentMarkerObj; // stands on the next floor to win
    Ref<Label> CurrentFloorLabel; // number of the next floor to win, on the button that opens it
    Ref<Label> TowerNoLabel;
    Ref<TowerMyInfoScript> MyInfo;
    Ref<Object> TopRankObj;

    bool prepare() override;
    void Initialize();
    void OnStageClick(TowerFloor* floor);
    void OnNextFloor();
    void OnShowFriendInfo(FriendStageInfoSlot* slot);
    void ShowTowerRanking();
    void OnShowMyInfo();
    void OnShowTopRank();
    void ToggleMyInfo();
    void OnRankUserInfo(FriendRankInfoSlot* slot);
    void OnStageUserInfo(FriendStageInfoSlot* slot);
    void OnClose();
    void DoClose();
    void OnTopAgain(); // updates the floors if the player's level has changed

    // Sets bLockLevel if the player's level is below lockLv, and bClear if he has won this stage.
    static void IsCheck(int stage, WORLD_TYPE world, int act, int number, DUNGEON_DIFFICULTY difficult, int lockLv,
                        bool& bLockLevel, bool& bClear);

    void onLateFrame() override; // shows the time until the tower is reset
    void onDisabled() override;
    void onDestroyed() override;

    Shared<TowerInfo> towerInfo;
    bool bInitialized = false;
    double lastTime = 0; // real time of the last update of ResetNoticeLabel

private:
    Task<> InitializeProcess();
    Task<> ProcessEnterDungeon(int stageNum);
    Task<> ShowBest();
    void MakeView();
    void MakeFloors();
    void ShowFloors();
    void ShowDays();
    std::vector<Shared<FriendStageInfo>> FriendsOn(int dungeon_id) const;
    WorldDungeonRewardData Definition(int floor) const;
    bool IsCleared(int floor) const;

    Ref<PrefabLoadManager> panels; // loads `view`
    Ref<TowerView> view;
    Ref<TowerFloor> next;
    int shownLevel = 0; // the player's level when the floors were updated
    double lastReload = -1e9; // real time when the panel last asked the server for the new tower
};

} // namespace game
