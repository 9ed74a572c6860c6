#include "client/dungeons/TowerScript.h"

#include <algorithm>

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/battle_ui/result/Floors.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/dungeons/TowerFloor.h"
#include "client/dungeons/TowerMyInfoScript.h"
#include "client/dungeons/TowerRankingScript.h"
#include "client/dungeons/TowerScrollScript.h"
#include "client/dungeons/TowerStageFriendInfo.h"
#include "client/dungeons/TowerView.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/WorldRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/social/FriendRankInfoSlot.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Time.h"
#include "engine/widgets/Follow.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

using enum WORLD_TYPE;

constexpr const char* viewName = "TowerWorld";
// Heights above the view's origin, in metres. The panel opens with the next floor to win at shownAt. Scrolling ends
// when the first floor is at firstAt or the last floor at lastAt.
constexpr float firstAt = 1.4f, shownAt = 4.1f, lastAt = 6.2f;

WorldDungeonRewardData TowerScript::Definition(int floor) const {
    return GameDataTable::Instance().GetStageRewardInfo(EXAM, 1, floor, Difficulty);
}
bool TowerScript::IsCleared(int floor) const {
    bool isLocked = false, isCleared = false;
    IsCheck(0, EXAM, 1, floor, Difficulty, 0, isLocked, isCleared);
    return isCleared;
}
void TowerScript::IsCheck(int, WORLD_TYPE world, int act, int number, DUNGEON_DIFFICULTY difficult, int lockLv,
                          bool& bLockLevel, bool& bClear) {
    const auto& player = user();
    bLockLevel = player.userinfo && player.userinfo->level < lockLv;
    const auto progress = player.GetStageInfo(world, act, number, difficult);
    bClear = progress && progress->clear;
}

// ---- Opening ----

bool TowerScript::prepare() {
    MakeView();
    return !view || engine::prepare(view->object());
}

void TowerScript::Initialize() {
    MakeFloors();
    setShown(view, true);
    start(InitializeProcess());
}

Task<> TowerScript::InitializeProcess() {
    const BusySign busy;
    auto& player = user();
    co_await player.world().GetWorldInfo(EXAM);
    const Shared<TowerInfo> info = co_await player.world().GetTowerInfo();
    if (!info) {
        OnClose();
        co_return;
    }
    towerInfo = info;
    const int number = towerInfo->no; // 0: the server has not sent it
    setText(TowerNoLabel, number > 0 ? localized("Text_Tower_No", number) : localized("Text_Menu_Tower"));
    ShowDays();
    setShown(CurrentMarkerObj, false);
    co_await ShowBest();
    ShowFloors();
    OnShowMyInfo();
    bInitialized = true;
    Tutorial::SendTutorialMessage("EVENT_EXAM");
}

void TowerScript::ShowDays() {
    // If the server begins the next tower late, resetDate has already passed.
    const TimeSpan rest = std::max(towerInfo->resetDate - UserDataManager::Now(), TimeSpan());
    setText(ResetNoticeLabel, localized("Text_Tower_Tip", rest.days() + (rest.hours() > 0 ? 1 : 0)));
    setShown(ResetNoticeObj, towerInfo->resetDate > DateTime::min()); // hidden if the server sends no date
}

Task<> TowerScript::ShowBest() {
    const auto [rows, pages] =
        co_await user().world().GetTowerRank(towerInfo->no, 0, 3, UserDataManager::TOWER_RANK_MODE::All);
    std::vector<Shared<TowerRankInfo>> best;
    if (rows) best = *rows;
    std::ranges::stable_sort(best, {}, [](auto& row) { return row->rank; });
    for (size_t i = 0; i < RankInfoSlots.size(); i++) {
        setShown(RankInfoSlots[i], i < best.size());
        if (i < best.size() && RankInfoSlots[i]) RankInfoSlots[i]->Initialize(best[i]);
    }
    setShown(RankInfoEmpty, best.empty());
}

// ---- Floors ----

void TowerScript::MakeView() {
    if (view || !(panels = UtilFunctions::GetPrefabLoadManager())) return;
    if (Object* world = panels->GetAsset(viewName)) view = world->component<TowerView>();
}

void TowerScript::MakeFloors() {
    MakeView();
    if (!StageObjects.empty() || !FloorBase) return;
    for (auto& stage : GameDataTable::Instance().GetDungeonInfos(EXAM)) {
        if (stage.act != 1 || stage.difficulty != Difficulty) continue;
        Object& copy = *UtilFunctions::MakeClone(&FloorBase->object());
        copy.setName(std::to_string(stage.stage) + "_Floor");
        copy.show();
        auto* floor = copy.component<TowerFloor>();
        StageObjects.emplace_back(floor);
        if (!TowerView::IsLeft(stage.stage)) floor->Mirror();
        if (!view) continue;
        Object& door = view->AddDoor(stage.stage);
        floor->light = door.find("Light");
        if (Follow* follow = copy.component<Follow>()) follow->target = door;
    }
    if (!Scroll || !view) return;
    Scroll->scrollObject = view->stairs;
    Scroll->MinY = firstAt;
    Scroll->MaxY = std::min(firstAt, lastAt - static_cast<float>(StageObjects.size() - 1) * view->floorHeight);
}

void TowerScript::OnTopAgain() {
    if (bInitialized && user().userinfo->level != shownLevel) ShowFloors();
}

void TowerScript::ShowFloors() {
    shownLevel = user().userinfo->level;
    FloorWalk walk;
    next = nullptr;
    for (size_t i = 0; i < StageObjects.size(); i++) {
        if (!StageObjects[i]) continue;
        TowerFloor& floor = *StageObjects[i];
        const auto stage = Definition(floor.FLOOR());
        const auto state = walk.next(stage, static_cast<int>(i), IsCleared(floor.FLOOR()));
        floor.Initialize(stage, state.isOpen, state.isCleared, state.showsLevel);
        floor.ShowFriends(FriendsOn(stage.id));
        floor.ShowLight();
        if (state.isNext) {
            next = floor;
            if (CurrentMarkerObj) {
                CurrentMarkerObj->setParent(floor.object(), Place::Local);
                CurrentMarkerObj->show();
            }
        }
    }
    const int shown = std::min(walk.lastClear() + 1, static_cast<int>(StageObjects.size()) - 1);
    setText(CurrentFloorLabel, localized("Text_Tower_Climb", shown + 1));
    if (Scroll && view) Scroll->MoveTo(shownAt - static_cast<float>(shown) * view->floorHeight);
}

// Returns the friends who have won this floor, the most recent winner first.
std::vector<Shared<FriendStageInfo>> TowerScript::FriendsOn(int dungeon_id) const {
    std::vector<Shared<FriendStageInfo>> friends;
    if (towerInfo && towerInfo->friendStageInfos)
        for (auto& one : *towerInfo->friendStageInfos)
            if (one && one->dungeon_id == dungeon_id) friends.push_back(one);
    std::ranges::stable_sort(friends, std::greater(), [](auto& one) { return one->clearTS; });
    return friends;
}

// ---- Entering ----

void TowerScript::OnStageClick(TowerFloor* floor) {
    if (floor->IsOpen()) start(ProcessEnterDungeon(floor->FLOOR()));
    else tellWhyClosed(floor->object(), Definition(floor->FLOOR()));
}
Task<> TowerScript::ProcessEnterDungeon(int stageNum) { return enterFloor(Definition(stageNum), IsCleared(stageNum)); }
void TowerScript::OnNextFloor() {
    if (TowerFloor* floor = next ? next.get() : StageObjects.empty() ? nullptr : StageObjects.back().get())
        OnStageClick(floor);
}

// ---- Other players ----

void TowerScript::OnShowFriendInfo(FriendStageInfoSlot* slot) {
    if (!FriendInfo || !slot->Info()) return;
    FriendInfo->object().show();
    FriendInfo->Initialize(FriendsOn(slot->Info()->dungeon_id));
}

void TowerScript::ShowTowerRanking() {
    if (!TowerRankingObj || !towerInfo) return;
    const bool opens = !TowerRankingObj->object().isShown();
    TowerRankingObj->object().show(opens);
    if (opens) TowerRankingObj->Initialize(towerInfo->no);
}

void TowerScript::OnShowMyInfo() {
    setShown(TopRankObj, false);
    setShown(MyInfo, true);
    if (MyInfo && towerInfo) MyInfo->Initialize(towerInfo->no);
}
void TowerScript::OnShowTopRank() {
    setShown(MyInfo, false);
    setShown(TopRankObj, true);
}
void TowerScript::ToggleMyInfo() {
    if (MyInfo && MyInfo->object().isShown()) OnShowTopRank();
    else OnShowMyInfo();
}

void TowerScript::OnRankUserInfo(FriendRankInfoSlot* slot) { slot->OnUserInfo(); }
void TowerScript::OnStageUserInfo(FriendStageInfoSlot* slot) { slot->OnUserInfo(); }

// ---- The time that is left ----

void TowerScript::onLateFrame() {
    if (!towerInfo || !ResetNoticeLabel || !bInitialized || realTime() < lastTime + 0.2f) return;
    if (towerInfo->resetDate == DateTime::min()) return;
    lastTime = realTime();
    const TimeSpan rest = towerInfo->resetDate - UserDataManager::Now();
    if (rest.days() > 0) return ShowDays();
    if (rest.hours() >= 1) setText(ResetNoticeLabel, localized("Text_Tower_Tip_Hours", rest.hours()));
    else if (rest.minutes() >= 1) setText(ResetNoticeLabel, localized("Text_Tower_Tip_Minutes", rest.minutes()));
    else if (rest.seconds() >= 1) setText(ResetNoticeLabel, localized("Text_Tower_Tip_Seconds", rest.seconds()));
    // The server may begin the new tower late, so the panel asks again every 10 seconds.
    if (rest.totalSeconds() > 0 || lastTime < lastReload + 10) return;
    lastReload = lastTime;
    bInitialized = false;
    start(InitializeProcess());
}

// ---- Closing ----

void TowerScript::DoClose() {
    bInitialized = false;
    for (auto& floor : StageObjects) with(floor, [](TowerFloor& emptied) { emptied.ShowFriends({}); });
    setShown(FriendInfo, false);
}
void TowerScript::OnClose() {
    DoClose();
    TellLobby("CloseTowerOfExam");
}
void TowerScript::onDisabled() { setShown(view, false); }
void TowerScript::onDestroyed() {
    if (panels) panels->Release(viewName);
}

REGISTER(TowerScript, Component) {
    FIELDS(FloorBase, Scroll, TowerRankingObj, RankInfoSlots, RankInfoEmpty, FriendInfo, Difficulty, ResetNoticeLabel,
           ResetNoticeObj, CurrentMarkerObj, CurrentFloorLabel, TowerNoLabel, MyInfo, TopRankObj);
    OPERATIONS(Initialize, OnStageClick, OnNextFloor, OnShowFriendInfo, ShowTowerRanking, OnShowMyInfo, OnShowTopRank,
               ToggleMyInfo, OnRankUserInfo, OnStageUserInfo, OnClose, DoClose, OnTopAgain);
}

} // namespace game
