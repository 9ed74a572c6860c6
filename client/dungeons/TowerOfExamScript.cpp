#include "client/dungeons/TowerOfExamScript.h"

#include <algorithm>

#include "client/battle_ui/result/Floors.h"
#include "client/data/GameDataTable.h"
#include "client/dungeons/TowerScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/Screens.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

// ---- A reward ----

void TowerOfExamSlotRewardScript::Initialize(OpenCondition con) {
    if (!tweenScale) tweenScale = object().component<TweenScale>();
    if (!uiPanel) uiPanel = object().component<Area>();
    SlotCondition = con;
    ConditionEffect();
}

void TowerOfExamSlotRewardScript::ConditionEffect() {
    if (!tweenScale || !uiPanel) return log::warning("Null !!!!!");
    const bool isOpen = SlotCondition == OpenCondition::OPEN;
    tweenScale->setEnabled(isOpen);
    if (isOpen) tweenScale->PlayForward();
    uiPanel->setAlpha(SlotCondition == OpenCondition::CLEAR ? 0.6f : 1);
}

// ---- A door ----

void TowerOfExamSlot::Initialize(const WorldDungeonRewardData& data) {
    using enum TowerOfExamSlotRewardScript::OpenCondition;
    dungeonData = data;
    if (!RewardScript) RewardScript = object().below<TowerOfExamSlotRewardScript>(Hidden::Include);
    const auto& player = user();
    const auto progress = player.GetStageInfo(data.world, data.act, data.stage, data.difficulty);
    const bool isCleared = progress && progress->clear;
    setShown(closeDoor, !progress);
    setShown(openDoor, static_cast<bool>(progress));
    setShown(clear, isCleared);
    setShown(currentObj, progress && !isCleared);
    if (Button* button = object().component<Button>()) button->setEnabled(static_cast<bool>(progress));
    if (RewardScript) RewardScript->Initialize(!progress ? CLOSE : isCleared ? CLEAR : OPEN);
    if (!levelLock) return;
    if (Label* label = levelLock->below<Label>(Hidden::Include)) label->text = format("Lv.{0}", data.limited_userlevel);
    levelLock->show(!player.userinfo || player.userinfo->level < data.limited_userlevel);
}

void TowerOfExamSlot::SetFloor(const std::string& floor) {
    for (auto& label : floorLabels) setText(label, floor);
}

// ---- All doors ----

Task<> TowerOfExamScript::RefreshProcess() {
    for (auto& slot : slots) setShown(slot, false);
    setShown(linePoints, false);
    auto& player = user();
    co_await player.world().GetWorldInfo(WORLD_TYPE::EXAM);
    const auto stages = GameDataTable::Instance().GetDungeonInfos(WORLD_TYPE::EXAM);
    for (size_t i = 0; i < stages.size() && i < slots.size(); i++)
        with(slots[i], [&](TowerOfExamSlot& slot) {
            slot.object().show();
            slot.Initialize(stages[i]);
            slot.SetFloor(std::to_string(stages[i].stage));
        });
    setShown(linePoints, true);
    if (RemainDaysLabel) {
        const Shared<TowerInfo> info = co_await player.world().GetTowerInfo();
        const TimeSpan rest = info ? std::max(info->resetDate - UserDataManager::Now(), TimeSpan()) : TimeSpan();
        setText(RemainDaysLabel, localized("Text_Tower_Tip", rest.days()));
        setShown(RemainDaysLabel, info && info->resetDate > DateTime::min()); // hidden if the server sends no date
    }
    Tutorial::SendTutorialMessage("EVENT_EXAM");
}

void TowerOfExamScript::ToLobby() {
    CloseScreen(object());
    TellLobby("CloseTowerOfExam");
}

void TowerOfExamScript::IsCheck(int stage, WORLD_TYPE world, int act, int number, DUNGEON_DIFFICULTY difficult,
                                int lockLv, bool& bLockLevel, bool& bClear) {
    TowerScript::IsCheck(stage, world, act, number, difficult, lockLv, bLockLevel, bClear);
}

Task<> TowerOfExamScript::ProcessEnterDungeon(Ref<Object> button) {
    const TowerOfExamSlot* door = button ? button->component<TowerOfExamSlot>() : nullptr;
    if (!door) co_return;
    const WorldDungeonRewardData stage = door->dungeonData;
    bool isLocked = false, isCleared = false;
    IsCheck(0, stage.world, stage.act, stage.stage, stage.difficulty, stage.limited_userlevel, isLocked, isCleared);
    if (isLocked) tellWhyClosed(door->object(), stage);
    else co_await enterFloor(stage, isCleared);
}

REGISTER(TowerOfExamSlotRewardScript, Component) { FIELDS(tweenScale, uiPanel, SlotCondition); }
REGISTER(TowerOfExamSlot, Component) {
    FIELDS(closeDoor, openDoor, clear, currentObj, levelLock, floorLabels, RewardScript);
}
REGISTER(TowerOfExamScript, Component) {
    FIELDS(slots, linePoints, RemainDaysLabel);
    OPERATIONS(Initialize, OnRefresh, OnEnterDungeon, ToLobby, OnNextStep);
}

} // namespace game
