/*
 * Turns the quests of an act's mission into the value of a bar, and derives the lamps, the chest
 * and its pulse from that value. CalculatValue() is the path for this: ExceptionCheck() decides
 * whether there is something to show, CheckData() remembers the panel's choice and sets the bar,
 * and the rest is read back from the bar. onFrame() runs it again when the panel's choice differs
 * from the remembered one.
 */
#include "client/story/RewardSummaryScript.h"

#include <algorithm>

#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/story/ChapterMissions.h"
#include "client/story/WorldInfoScript.h"
#include "engine/base/Log.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenScale.h"

namespace game {

// Both rows of lamps must have this size, and the bar's value is a share of it, so each finished
// quest adds 0.25.
constexpr size_t lamps = 4;

void RewardSummaryScript::Initialize() {
    if (bInitialize) return;
    if (!WorldInfo && UtilFunctions::GetWorldMapScript()) WorldInfo = WorldMapScript::GetWorldInfo();
    // This must be set before CalculatValue(), which comes back here through ExceptionCheck() and
    // would otherwise recurse without end.
    bInitialize = true;
    RewardProgressValue(0);
    setShown(BoxLock, true);
    setShown(BoxUnLock, false);
    for (auto& lamp : NumbersOff) setShown(lamp, true);
    for (auto& lamp : NumbersOn) setShown(lamp, false);
    setEnabled(twwnScale, false);
    CalculatValue();
}

void RewardSummaryScript::ActiveShow(bool bActive) {
    Initialize();
    object().show(bActive);
    setShown(Disable, !bActive);
}

void RewardSummaryScript::onFrame() {
    if (WorldInfo &&
        (WorldInfo->ACT() != PreAct || WorldInfo->DIFFICULT() != PreDifficult || WorldInfo->CHAPTER() != PreChapter))
        CalculatValue();
}

float RewardSummaryScript::RewardProgressValue() const { return ProgressBar ? ProgressBar->value() : -1; }
void RewardSummaryScript::RewardProgressValue(float value) {
    if (ProgressBar) ProgressBar->set(value);
}

// Whether CalculatValue() has nothing to show, because the act has no mission or the template lacks a part.
bool RewardSummaryScript::ExceptionCheck() {
    if (!UtilFunctions::GetWorldMapScript()) return false;
    Initialize();
    const auto isWhole = [](const std::vector<Ref<Object>>& row) {
        return row.size() == lamps && std::ranges::all_of(row, [](auto& lamp) { return lamp.get() != nullptr; });
    };
    const char* missing = nullptr;
    if (!ProgressBar) missing = "ui ReawrdProgress null";
    else if (!BoxLock || !BoxUnLock) missing = "ui ReawrdProgress BoxImage null";
    else if (!WorldInfo) missing = "ui WorldInfoScript is null";
    else if (!isWhole(NumbersOn) || !isWhole(NumbersOff)) missing = "ui ReawrdProgress NumberOn/Off Image null";
    if (missing) log::warning("{0}", missing);
    // WorldInfo can be null only if `missing` is set, and then the || doesn't evaluate the right
    // side.
    return missing || !WorldInfo->CheckAndShowChapterReward();
}

void RewardSummaryScript::CheckData() {
    if (!WorldInfo) return;
    // The choice is remembered before the mission is looked up, so that an act without a mission
    // counts as handled and onFrame() doesn't repeat the work.
    PreAct = WorldInfo->ACT();
    PreDifficult = WorldInfo->DIFFICULT();
    PreChapter = WorldInfo->CHAPTER();
    const auto mission = user().GetCpaterRewardQuestCurrent(WorldInfo->WORLD(), PreAct, PreDifficult);
    if (!mission) return RewardProgressValue(0);
    // A quest counts as done with any status other than IN_PROGRESS. Three such quests set the bar
    // to 0.75.
    const auto done = std::ranges::count_if(questsOf(*mission), [](auto& quest) {
        return quest && quest->status != QUEST_STATUS::IN_PROGRESS;
    });
    RewardProgressValue(static_cast<float>(done) / lamps);
}

void RewardSummaryScript::CalculatValue() {
    if (ExceptionCheck()) return;
    CheckData();
    // Without a bar the value is -1, which gives -4 here: no lamp is lit and the chest stays
    // closed.
    const float done = RewardProgressValue() * lamps;
    // If two quests are done, lamps 0 and 1 are lit, since 2 is greater than 1 but not greater
    // than 2.
    for (size_t i = 0; i < NumbersOn.size(); i++) setShown(NumbersOn[i], done > static_cast<float>(i));
    const bool isComplete = done >= lamps;
    setShown(BoxLock, !isComplete);
    setShown(BoxUnLock, isComplete);
    if (isComplete) PlayTween();
    else StopTween();
}

void RewardSummaryScript::PlayTween() {
    // The flag keeps a pulse that is already running from being started again by each update.
    if (std::exchange(bPlayTween, true)) return;
    with(twwnScale, [](TweenScale& pulse) {
        pulse.setEnabled(true);
        pulse.PlayForward();
    });
}
void RewardSummaryScript::StopTween() {
    if (std::exchange(bPlayTween, false)) setEnabled(twwnScale, false);
}

REGISTER(RewardSummaryScript, Component) {
    FIELDS(ProgressBar, BoxLock, BoxUnLock, NumbersOff, NumbersOn, Disable, twwnScale);
}

} // namespace game
