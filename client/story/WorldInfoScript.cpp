#include "client/story/WorldInfoScript.h"

#include <algorithm>

#include "client/data/Drops.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/items/ItemSetInfoSlot.h"
#include "client/items/RuneTypeInfoSlot.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/HellDungeonScript.h"
#include "client/story/RewardSummaryScript.h"
#include "client/story/ScenarioReplayScript.h"
#include "client/story/WorldMapGrid.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void WorldInfoScript::FindGrid() {
    if (worldMapGrid || !UtilFunctions::GetWorldMapScript()) return;
    if (Object* map = WorldMapScript::GetWorldMap()) worldMapGrid = map->below<WorldMapGrid>(Hidden::Include);
}

void WorldInfoScript::onStarted() {
    // If the player has chosen after a battle to make room for more heroes, opens the list of his heroes.
    if (PlayerPrefsScript::GetInt("ResultToInventroy", 0) == 1) {
        PlayerPrefsScript::SetInt("ResultToInventroy", 0);
        if (WorldMapScript* hub = UtilFunctions::GetWorldMapScript()) {
            hub->bHasHeroFullChecher = true;
            hub->DirectToInventory_Dungeon();
        }
    }
    FindGrid();
    UpdateActDifficulty();
}

void WorldInfoScript::onEnabled() { UILoadManager::Instance().view = object(); }
void WorldInfoScript::onDisabled() { UILoadManager::Instance().view = nullptr; }
void WorldInfoScript::OnTopAgain() {
    if (RewardSummary) RewardSummary->CalculatValue();
}

void WorldInfoScript::Initialize() {
    FindGrid();
    LASTCHAPTER = GameDataTable::Instance().GetLastChapter();
    LASTHELLACT = GameDataTable::Instance().GetLastHellDifficultAct();
    SetChapterLabel();
    UpdateActDifficulty();
    setShown(chapterReward, true);
    if (RewardSummary) {
        RewardSummary->object().show();
        RewardSummary->Initialize();
    }
}

// ---- The present act ----

std::string WorldInfoScript::ActName(int act) {
    const std::string key = "Text_StageName_Act_" + std::to_string(act);
    return localized(Localization::has(key) ? key : "Text_StageName_Act_Unknown");
}

void WorldInfoScript::UpdateActDifficulty() {
    IntializeStars();
    setText(stageNameLabel, ActName(act));
    const auto level = static_cast<size_t>(difficult);
    if (level < difficulty_colors.size()) setColor(stageNameLabel, difficulty_colors[level]);
    CheckAndShowChapterReward();
    UpdateSetDropInfo();
}

void WorldInfoScript::IntializeStars() {
    for (size_t i = 0; i < stars.size(); i++)
        setShown(stars[i], i < 3 && IsAllStageCleared(world, act, static_cast<DUNGEON_DIFFICULTY>(i)));
}

bool WorldInfoScript::IsAllStageCleared(WORLD_TYPE world, int act, DUNGEON_DIFFICULTY difficult) {
    int last = 0;
    for (auto& row : GameDataTable::Instance().GetDungeonInfos(world))
        if (row.act == act && row.difficulty == difficult) last = std::max(last, row.stage);
    const auto stage = last ? user().GetStageInfo(world, act, last, difficult) : nullptr;
    return stage && stage->clear;
}

bool WorldInfoScript::CheckAndShowChapterReward() {
    const auto mission = user().GetCpaterRewardQuestCurrent(world, act, difficult);
    setShown(chapterReward, mission != nullptr);
    setShown(chapterRewardNew, CheckChapterRewardNew(mission));
    if (RewardSummary) RewardSummary->ActiveShow(mission != nullptr);
    return mission != nullptr;
}

bool WorldInfoScript::CheckChapterRewardNew(const Shared<ChapterMissionInformation>& info) {
    if (!info) return false;
    const bool wasSeen = PlayerPrefsScript::GetInt(StoredKeys::ChapterReward(info->proto_id)) == 1;
    return info->status == QUEST_STATUS::COMPLETED || !wasSeen;
}

void WorldInfoScript::UpdateSetDropInfo() {
    clearSlots(dropInfoSlotList);
    const CWorldDropInfo drop = GameDataTable::Instance().BuildDropData(world, act, difficult);
    if (setBG) setBG->height = drop.item_setList.size() < 5 ? 60 : 110;
    const bool isEmpty = drop.item_setList.empty() && drop.rune_typeList.empty(); // for example an act without stages
    setShown(dropInfoObject, act != 0 && !isEmpty);
    if (act == 0 || isEmpty) return;

    fillSlots(dropInfoSlotList, runeTypeSlot, drop.rune_typeList,
              [](RuneTypeInfoSlot& slot, RUNE_TYPE type) { slot.Initialize(type); });
    fillSlots(dropInfoSlotList, setSlot, drop.item_setList,
              [](ItemSetInfoSlot& slot, ITEM_SET set) { slot.Initialize(set); });
    if (setGrid) setGrid->Reposition();
    if (setScroll) setScroll->ResetPosition();
}

// ---- Chapter, act and difficulty ----

void WorldInfoScript::SetAct(int Act) {
    if (Act == act) return;
    act = Act;
    UpdateActDifficulty();
    if (RewardSummary) RewardSummary->Initialize();
}

void WorldInfoScript::SetDiffcult(DUNGEON_DIFFICULTY _diffcult, bool changeToggle) {
    if (_diffcult != difficult) {
        difficult = _diffcult;
        if (difficult != DUNGEON_DIFFICULTY::HELL) CloseHellDungeon();
        UpdateActDifficulty();
        if (RewardSummary) RewardSummary->Initialize();
    }
    if (!changeToggle) return;
    for (size_t i = 0; i < difficultyToggles.size(); i++)
        with(difficultyToggles[i], [&](Toggle& toggle) { toggle.setQuietly(i == static_cast<size_t>(_diffcult)); });
}

void WorldInfoScript::SetChapter(int to) {
    chapter = to;
    const auto chosen = static_cast<size_t>(to - 1);
    if (chosen < chapterObjects.size())
        for (size_t i = 0; i < chapterObjects.size(); i++) setShown(chapterObjects[i], i == chosen);
    for (size_t i = 0; i < chapterToggles.size(); i++)
        with(chapterToggles[i], [&](Toggle& toggle) { toggle.setQuietly(i == chosen); });
    SetChapterLabel();
    const DUNGEON_DIFFICULTY last = GameDataTable::Instance().GetLastDifficultFromChapter(chapter);
    if (last < difficult) SetDiffcult(last, true);
}

void WorldInfoScript::SetChapterLabel() { setText(chapterLabel, localized("Text_Chapter_" + std::to_string(chapter))); }

void WorldInfoScript::RebuildMap() {
    if (worldMapGrid) worldMapGrid->Initialize(false);
}

void WorldInfoScript::ChangeDifficulty(DUNGEON_DIFFICULTY to, bool changeToggle) {
    SetDiffcult(to, changeToggle);
    UpdateActDifficulty();
    PlayerPrefsScript::SetInt("LastDifficult", static_cast<int>(difficult));
    RebuildMap();
}
void WorldInfoScript::OnDifficulty(const Toggle* toggle, DUNGEON_DIFFICULTY to) {
    if (toggle->isOn()) ChangeDifficulty(to, false);
}
void WorldInfoScript::OnSelectDifficulty() {
    const int next = static_cast<int>(difficult) + 1;
    const auto last = static_cast<int>(GameDataTable::Instance().GetLastDifficultFromChapter(chapter));
    ChangeDifficulty(next > last ? DUNGEON_DIFFICULTY::EASY : static_cast<DUNGEON_DIFFICULTY>(next), true);
}

void WorldInfoScript::ChangeChapter(int to) {
    chapter = to;
    SetChapterLabel();
    RebuildMap();
    UpdateSetDropInfo();
}

static bool hasStages(int chapter) {
    const auto& tables = GameDataTable::Instance();
    for (int act = tables.GetStartActFromChapter(chapter); act <= tables.GetEndActFromChapter(chapter); act++)
        if (tables.GetStageCount(WORLD_TYPE::DUNGEON, act, DUNGEON_DIFFICULTY::EASY) > 0) return true;
    return false;
}

int WorldInfoScript::NextChapter() const {
    for (int i = 0; i < LASTCHAPTER; i++)
        if (const int next = (chapter + i) % LASTCHAPTER + 1; hasStages(next)) return next;
    return chapter;
}

void WorldInfoScript::OnChapterChange() { ChangeChapter(NextChapter()); }
void WorldInfoScript::OnChapterToggle(Toggle* toggle) {
    if (!toggle->isOn()) return;
    const std::string& name = toggle->object().name();
    ChangeChapter(toInt(name.substr(name.find('_') + 1)));
}

void WorldInfoScript::OnLeft() {
    if (worldMapGrid) worldMapGrid->OnGoLeft();
}
void WorldInfoScript::OnRight() {
    if (worldMapGrid) worldMapGrid->OnGoRight();
}

// ---- To other panels ----

void WorldInfoScript::OnTown() {
    CloseHellDungeon();
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    if (!hub) return;
    hub->SwitchWorldToTownMap();
    PlayerPrefsScript::SetInt("LastAct", act);
    PlayerPrefsScript::SetInt("LastDifficult", static_cast<int>(difficult));
    PlayerPrefsScript::SetInt("BattleToWorld", 0);
}

void WorldInfoScript::OnChapterReward() {
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    if (!hub) return;
    hub->OpenChapterReward(world, act, difficult);
    setShown(chapterRewardNew, false);
}

void WorldInfoScript::OpenHellDungeon() {
    if (difficult != DUNGEON_DIFFICULTY::HELL || act > LASTHELLACT) return CloseHellDungeon();
    if (act >= 1 && hellDungeonScript) hellDungeonScript->Initialize(act);
}
void WorldInfoScript::CloseHellDungeon() { setShown(hellDungeonScript, false); }

void WorldInfoScript::OpenWorldDropInfo() {
    if (WorldMapScript* hub = UtilFunctions::GetWorldMapScript()) hub->OpenWorldDropInfo();
}

void WorldInfoScript::OnStories() {
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    if (!hub || !hub->IsThere("ScenarioReplayPanel")) return;
    PlayerPrefsScript::SetInt(ScenarioReplayScript::lastAct, act); // the list opens at this act
    UtilFunctions::CreateScenarioReplayPanel();
}

REGISTER(WorldInfoScript, Component) {
    FIELDS(stageNameLabel, stars, difficulty_colors, chapterReward, chapterRewardNew, RewardSummary, dropInfoObject,
           setSlot, runeTypeSlot, setScroll, setGrid, setBG, chapterToggles, chapterObjects, chapterLabel,
           difficultyToggles, hellDungeonScript, worldMapGrid);
    OPERATIONS(Initialize, OnTopAgain, OnTown, OnLeft, OnRight, OnChapterReward, OnChapterChange, OnChapterToggle,
               OnSelectDifficulty, OnSelectDifficultyEasy, OnSelectDifficultyHard, OnSelectDifficultyHell,
               OpenWorldDropInfo, OpenHellDungeon, CloseHellDungeon, OnStories);
}

} // namespace game
