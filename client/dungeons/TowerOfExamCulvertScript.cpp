#include "client/dungeons/TowerOfExamCulvertScript.h"

#include <algorithm>

#include "client/battle_ui/result/Floors.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/dungeons/CulvertFloor.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/CrystalOffer.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Time.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr int weeks = 5;
static constexpr int resetPrice = Constants::CULVERT_RESET_PRICE;

WorldDungeonRewardData TowerOfExamCulvertScript::Definition(int floor) const {
    return GameDataTable::Instance().GetStageRewardInfo(WORLD_TYPE::CULVERT, DungeonActIndx, floor, Difficulty);
}
bool TowerOfExamCulvertScript::IsCleared(int floor) const {
    const auto progress = user().GetStageInfo(WORLD_TYPE::CULVERT, DungeonActIndx, floor, Difficulty);
    return progress && progress->clear;
}

// ---- Opening ----

void TowerOfExamCulvertScript::Initialize() {
    for (auto& button : {ChangeDungeonIndxBtn, ResetTowerBtn}) setShown(button, false);
    loading = start(InitializeProcess());
}

void TowerOfExamCulvertScript::onFrame() {
    if (!culvertInfo || loading.isRunning() || culvertInfo->resetDate == DateTime::min()) return;
    ShowWeek();
    // The server may begin the new week late, so the panel asks again every 10 seconds.
    if (UserDataManager::Now() < culvertInfo->resetDate || realTime() < lastReload + 10) return;
    lastReload = realTime();
    Initialize();
}

Task<> TowerOfExamCulvertScript::InitializeProcess() {
    const BusySign busy;
    auto& player = user();
    const Shared<CulvertInfo> info = co_await player.world().GetCulvertInfo();
    if (!info) {
        ToLobby();
        co_return;
    }
    culvertInfo = info;
    co_await player.world().GetWorldInfo(WORLD_TYPE::CULVERT);
    // openWeek counts from 0. An invalid number from the server becomes the first or the last week.
    if (!IsChangeDungeonIndx) DungeonActIndx = std::clamp(culvertInfo->openWeek + 1, 1, weeks);
    ShowWeek();
    ShowFloors();
}

void TowerOfExamCulvertScript::ShowWeek() {
    const TimeSpan rest = culvertInfo->resetDate - UserDataManager::Now();
    const bool hasTwoUnits = rest.days() > 0 && rest.hours() > 0;
    setText(RemainDaysLabel, hasTwoUnits ? localized("Text_Culvert_RemainTime", rest.days(), rest.hours())
                                         : UtilFunctions::MakeRoughRemainTimeStr(rest));
    setShown(RemainDays, culvertInfo->resetDate > DateTime::min()); // hidden if the server sends no date
    setShown(ChangeDungeonIndxBtn, false);
    setShown(ResetTowerBtn, culvertInfo->IsReset);
    BuffIconCheck(DungeonActIndx);
}

// Shows the icon of the week's element in front of the dark overlay that covers the other icons.
void TowerOfExamCulvertScript::BuffIconCheck(int week) {
    for (size_t i = 0; i < BuffIcons.size(); i++)
        with(BuffIcons[i], [&](Widget& icon) { icon.depth = static_cast<int>(i) + 1 == week ? 52 : 45; });
    setText(BuffIntroLabel, localized(format("Text_EnterProp_{0}", week)));
}

void TowerOfExamCulvertScript::OnTopAgain() {
    if (culvertInfo && user().userinfo->level != shownLevel) ShowFloors();
}

void TowerOfExamCulvertScript::ShowFloors() {
    shownLevel = user().userinfo->level;
    setShown(CurrentMarkerObj, false);
    FloorWalk walk;
    float firstHeight = 0, lastClearHeight = 0;
    for (size_t i = 0; i < StageObjects.size(); i++) {
        if (!StageObjects[i]) continue;
        CulvertFloor& floor = *StageObjects[i];
        const auto stage = Definition(floor.FLOOR());
        const auto state = walk.next(stage, static_cast<int>(i), IsCleared(floor.FLOOR()));
        const float height = floor.transform().localPosition().y;
        if (i == 0) firstHeight = lastClearHeight = height;
        if (state.isCleared) lastClearHeight = height;
        floor.Initialize(stage, state.isOpen, state.isCleared, state.showsLevel);
        if (state.isNext && CurrentMarkerObj) {
            CurrentMarkerObj->setParent(floor.object(), Place::Local);
            CurrentMarkerObj->show();
        }
    }
    lastClearStage = walk.lastClear();
    with(scrollView, [&](ScrollView& view) {
        view.ResetPosition();
        view.setPosition(view.position() + Vector2(0, firstHeight - lastClearHeight));
        view.Restrict();
    });
}

void TowerOfExamCulvertScript::ChangeDungeonIndx() {
    DungeonActIndx = DungeonActIndx % weeks + 1;
    IsChangeDungeonIndx = true;
    if (ChangeDungeonIndxBtn)
        if (Label* label = ChangeDungeonIndxBtn->below<Label>(Hidden::Include))
            label->text = std::to_string(DungeonActIndx);
    start(InitializeProcess());
}

void TowerOfExamCulvertScript::ToLobby() { TellLobby("CloseCulvert"); }

// ---- Entering ----

void TowerOfExamCulvertScript::OnStageClick(CulvertFloor* floor) {
    if (floor->IsOpen()) start(ProcessEnterDungeon(floor->FLOOR()));
    else tellWhyClosed(floor->object(), Definition(floor->FLOOR()));
}
Task<> TowerOfExamCulvertScript::ProcessEnterDungeon(int floor) {
    return enterFloor(Definition(floor), IsCleared(floor));
}

// ---- Beginning anew ----

void TowerOfExamCulvertScript::DungeonReset() {
    if (bResetInit) start(ProcessReset());
}

Task<bool> TowerOfExamCulvertScript::ConfirmReset() {
    BoxText box{.confirm = "Text_OK", .refuse = "Text_Cancel", .bNoLocalization = true};
    box.text = lastClearStage == 9 ? localized("Text_Culvert_ResetTry10", resetPrice)
                                   : localized("Text_Culvert_ResetTry", lastClearStage + 2, resetPrice);
    co_return co_await MessageBox::Confirm(box);
}

Task<> TowerOfExamCulvertScript::ProcessReset() {
    bResetInit = false;
    const Guard done([this] { bResetInit = true; });
    const DateTime end = culvertInfo->resetDate;
    if (!co_await ConfirmReset()) co_return;
    if (loading.isRunning() || culvertInfo->resetDate != end) co_return; // a new week has begun meanwhile
    auto& player = user();
    if (player.userinfo->cash < resetPrice) co_return co_await offerCrystals("Text_Culvert_ResetTry_ToShop");
    const FailureNotice failure;
    if (!co_await player.world().CulvertReset()) co_return co_await failure.Tell("Text_Culvert_ResetFail");
    for (auto& floor : StageObjects) with(floor, [](CulvertFloor& closed) { closed.Close(); });
    co_await nextFrame();
    co_await InitializeProcess();
    co_await MessageBox::Tell("Text_Culvert_ResetSuccess");
}

REGISTER(TowerOfExamCulvertScript, Component) {
    FIELDS(StageObjects, scrollView, CurrentMarkerObj, RemainDays, RemainDaysLabel, ResetTowerBtn, ChangeDungeonIndxBtn,
           BuffIcons, BuffIntroLabel, Difficulty);
    OPERATIONS(Initialize, OnStageClick, DungeonReset, ChangeDungeonIndx, ToLobby, OnTopAgain);
}

} // namespace game
