/*
 * Lists the story scenes of one act as rows and starts the replay of the chosen one. Initialize()
 * reads the stored act and passes it to SetAct(), which fills the rows through SlotAt() and hides
 * those left over. A row hands itself to Play(), which sets up the player object, stores the act
 * and removes the list. When the list is opened again, the stored act selects the page. OnClose()
 * deletes the setting, so that the next visit starts at act 0.
 */
#include "client/story/ScenarioReplayScript.h"

#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/model/LobbyMenu.h"
#include "client/model/PlayerSession.h"
#include "client/model/UserDataManager.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

constexpr auto lastActSetting = ScenarioReplayScript::lastAct;
constexpr auto world = WORLD_TYPE::DUNGEON;
constexpr auto easy = DUNGEON_DIFFICULTY::EASY;

// ---- A row ----

static std::string nameOf(int act) { return localized(format("Text_StageName_Act_{0}", act)); }

// Turns the row into the one for a whole act. Play() then uses only the act and playAll, and
// passes the lowest difficulty itself.
void ScenarioReplaySlot::Initialize(int act) {
    this->act = act;
    stage = 0;
    difficulty = easy;
    playAll = true;
    setText(StageTitle, localized("Text_ScenarioReplay_PlayAll"));
    Enable();
}

// Act 0 has a text of its own for each stage, such as "Text_ScenarioReplay_Title_0_2" for stage 2.
// In other acts, stage 0 is named after the act. The remaining stages take their name from the
// table, with the difficulty added if it isn't the lowest.
static std::string titleOf(int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    if (act == 0) return localized(format("Text_ScenarioReplay_Title_{0}_{1}", 0, stage));
    if (stage == 0) return localized("Text_ScenarioReplay_Title_Stage0", nameOf(act));
    const std::string name = localized(GameDataTable::Instance().GetStageName(world, act, stage, difficulty));
    return difficulty == easy ? name : localized("Text_OfDifficulty", name, memberText<"Text_Difficulty_">(difficulty));
}

void ScenarioReplaySlot::Initialize(int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    this->act = act;
    this->stage = stage;
    this->difficulty = difficulty;
    playAll = false;
    setText(StageTitle, titleOf(act, stage, difficulty));
    Enable();
}

void ScenarioReplaySlot::Enable() {
    setShown(PlayButton, true);
    setShown(LockButton, false);
    // Rows are reused from page to page, so a description that was opened on the former page has
    // to go.
    setShown(LockDesc, false);
}
void ScenarioReplaySlot::Disable() {
    setShown(PlayButton, false);
    setShown(LockButton, true);
    setShown(LockDesc, false);
}

void ScenarioReplaySlot::OnPlay() {
    if (ScenarioReplayScript) ScenarioReplayScript->Play(*this);
}

void ScenarioReplaySlot::OnLock() {
    if (!LockDesc) return;
    const bool wasShown = LockDesc->isShown();
    // An earlier countdown would hide a description that was opened again. If it is opened at 0 s,
    // closed at 1 s and reopened at 1.5 s, the first countdown would end at 2 s instead of 3.5 s.
    lockDescProcess.stop();
    LockDesc->show(!wasShown);
    if (!wasShown) lockDescProcess = start(HideDesc());
}
Task<> ScenarioReplaySlot::HideDesc() {
    co_await seconds(2);
    setShown(LockDesc, false);
}

// ---- The page of an act ----

static bool hasScene(int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    const auto& tables = GameDataTable::Instance();
    return tables.HasScenario(world, difficulty, act, stage, SCENE_TYPE::PRE) ||
           tables.HasScenario(world, difficulty, act, stage, SCENE_TYPE::POST);
}

// Starts at the last act of the last chapter and goes back over acts that have no scene at the
// lowest difficulty. Act 0 is accepted without a test, which ends the loop.
static int lastActWithScenes() {
    const auto& tables = GameDataTable::Instance();
    int act = tables.GetEndActFromChapter(tables.GetLastChapter());
    const auto isBlank = [&] {
        for (int stage = 0; stage <= Constants::DUNGEON_STAGE_MAX; stage++)
            if (hasScene(act, stage, easy)) return false;
        return true;
    };
    while (act > 0 && isBlank()) act--;
    return act;
}

// Whether the player may watch the scenes of a stage at the lowest difficulty. The scenes of stage 0, which open an
// act, are available as soon as he has reached the act's first stage. For any other stage, he has to win it first.
static bool isOpen(int act, int stage) {
    if (act == 0) return true;
    // For stage 0 the progress of stage 1 is looked up, and it is enough that it exists.
    const auto progress = user().GetStageInfo(world, act, std::max(stage, 1), easy);
    return progress && (stage == 0 || progress->clear);
}

// Whether the player has won a stage at a higher difficulty, and so has seen its scenes. The list leaves out all other
// stages of these difficulties, so that their scenes stay a surprise.
static bool isSeen(int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    const auto progress = user().GetStageInfo(world, act, stage, difficulty);
    return progress && progress->clear && hasScene(act, stage, difficulty);
}

// Acts are counted on through the chapters, but shown by their place within the chapter. If
// chapter 1 ends with act 5, act 7 belongs to chapter 2 and is shown as 7 - 5 = 2. In the first
// chapter nothing is subtracted.
static std::string numberOf(int act) {
    if (act == 0) return localized("Text_ScenarioReplay_ActNumber0");
    const auto& tables = GameDataTable::Instance();
    const int chapter = tables.GetChapterFromAct(act);
    const int before = chapter > 1 ? tables.GetEndActFromChapter(chapter - 1) : 0;
    return localized("Text_ScenarioReplay_ActNumberFormat", chapter, act - before);
}

// Returns a visible row, and clones a new one if the index is just past the end. A larger index
// isn't handled, so rows have to be requested in order from 0. The reference stays valid when the
// list grows, because it refers to the slot and not to the list's element.
ScenarioReplaySlot& ScenarioReplayScript::SlotAt(size_t index) {
    if (index == ScenarioSlotList.size()) {
        Object& slot = cloneBeside(ScenarioSlotBase->object());
        ScenarioSlotList.emplace_back(*slot.component<ScenarioReplaySlot>());
    }
    ScenarioSlotList[index]->object().show();
    return *ScenarioSlotList[index];
}

void ScenarioReplayScript::SetAct(int act) {
    const int last = lastActWithScenes();
    // The clamp also covers a stored act that no longer fits, as well as a step past either end by
    // OnPrev() or OnNext().
    currentAct = std::clamp(act, 0, last);
    setShown(PrevButton, currentAct > 0);
    setShown(NextButton, currentAct < last);
    setText(ActTitle, nameOf(currentAct));
    setText(ActNumber, numberOf(currentAct));
    ScenarioSlotBase->object().show();

    // Index 0 is reserved for the row that plays the whole act, so the stages start at index 1.
    SlotAt(0).Initialize(currentAct);
    size_t filled = 1;
    bool isAllOpen = true;
    for (int stage = 0; stage <= Constants::DUNGEON_STAGE_MAX; stage++) {
        if (!hasScene(currentAct, stage, easy)) continue;
        ScenarioReplaySlot& slot = SlotAt(filled++);
        slot.Initialize(currentAct, stage);
        if (isOpen(currentAct, stage)) continue;
        slot.Disable();
        if (stage > 0) isAllOpen = false;
    }
    // `filled` counts the first row too, so it must exceed 1 before there is anything to play. If
    // stages 1, 3 and 5 have scenes and stage 5 is still locked, the row is hidden but keeps its
    // place in the list.
    ScenarioSlotList[0]->object().show(isAllOpen && filled > 1);
    // These rows come after the decision about the first one, since playing the whole act covers
    // only the lowest difficulty.
    for (const auto difficulty : {DUNGEON_DIFFICULTY::HARD, DUNGEON_DIFFICULTY::HELL})
        for (int stage = 1; stage <= Constants::DUNGEON_STAGE_MAX; stage++)
            if (isSeen(currentAct, stage, difficulty)) SlotAt(filled++).Initialize(currentAct, stage, difficulty);
    // Rows left from a longer page are kept for later use. After a page with eight rows, one with
    // five hides the indices 5 to 7.
    for (size_t i = filled; i < ScenarioSlotList.size(); i++) ScenarioSlotList[i]->object().hide();
    ScenarioSlotBase->object().hide();
    with(ScenarioSlotGrid, [](Grid& grid) { grid.Reposition(); });
    with(ScenarioSlotGridView, [](ScrollView& view) { view.ResetPosition(); });
}

// ---- Opening and leaving ----

void ScenarioReplayScript::Initialize() {
    object().show();
    SetAct(PlayerPrefsScript::GetInt(lastActSetting, 0));
}

void ScenarioReplayScript::Leave() {
    // The manager has to be told while the object still exists.
    UILoadManager::Instance().Close(object());
    object().destroy();
}

void ScenarioReplayScript::OnClose() {
    PlayerPrefsScript::DeleteKey(lastActSetting);
    Leave();
}

void ScenarioReplayScript::Play(const ScenarioReplaySlot& chosen) {
    if (!scenarioPrefab) return;
    Object& story = clone(*scenarioPrefab);
    story.setName("ScenarioPlayer");
    story.show();
    auto* player = story.component<ScenarioPlayer>();
    if (player && chosen.playAll) player->InitializeForReplayAll(world, easy, chosen.act);
    else if (player) player->InitializeForReplay(world, chosen.difficulty, chosen.act, chosen.stage);
    // Whatever changes the setting or removes the list comes after this check, so a failed start
    // leaves the list open as it was.
    if (!player || !player->isPlaying) return story.destroy(); // no scenes: only a black screen would be shown
    // The act is read from the row before Leave() destroys the list.
    PlayerPrefsScript::SetInt(lastActSetting, chosen.act);
    isOverMap = LobbyMenu::current == ECurrentMenu::Adventure;
    Leave();
}

void ScenarioReplayScript::ReopenOverMap() {
    // The flag is cleared as it is read, so a replay reopens the list only once.
    if (std::exchange(isOverMap, false)) UtilFunctions::CreateScenarioReplayPanel();
}

static const SessionState forgetsMap(ScenarioReplayScript::isOverMap);

REGISTER(ScenarioReplaySlot, Component) {
    FIELDS(StageTitle, PlayButton, LockButton, LockDesc, ScenarioReplayScript);
    OPERATIONS(OnPlay, OnLock);
}
REGISTER(ScenarioReplayScript, Component) {
    FIELDS(ActNumber, ActTitle, PrevButton, NextButton, ScenarioSlotGridView, ScenarioSlotGrid, ScenarioSlotBase,
           scenarioPrefab);
    OPERATIONS(Initialize, OnPrev, OnNext, OnClose);
}

} // namespace game
