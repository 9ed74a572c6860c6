#include "client/events/QuestInfoSlot.h"

#include "client/data/Quests.h"
#include "client/records/QuestInformation.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr Color finishedColor{40 / 255.0f, 32 / 255.0f, 25 / 255.0f, 1};

void QuestInfoSlot::onCreated() {
    if (questCategoryLabel) nameColor = questCategoryLabel->color;
    if (questRequireCount) countColor = questRequireCount->color;
}

void QuestInfoSlot::Initialize(const Shared<QuestInformation>& quest) {
    const auto row = quest ? quest->proto() : nullptr;
    if (!row) return;
    questInfo = quest;
    ShowReceiveBtn();
    setText(questCategoryLabel, localized(row->NameDesc()));
    setText(summary, localized(row->SummaryDesc()));
    setText(questRequireCount, format("({0}/{1})", quest->count, row->require_cnt));
    ShowNew(quest->bNew);
    HideLockTooltip();
}

void QuestInfoSlot::ShowReceiveBtn() {
    const auto row = questInfo ? questInfo->proto() : nullptr;
    if (!row) return;
    const bool isOpen = questInfo->status == QUEST_STATUS::IN_PROGRESS;
    const bool isCompleted = questInfo->status == QUEST_STATUS::COMPLETED;
    const bool isFinished = questInfo->status == QUEST_STATUS::FINISH;
    const bool hasWay = row->shortcut_type != QUEST_SHORTCUT::NONE;
    setShown(in_ProgressLabel, isOpen && !hasWay);
    setShown(completedLabel, isCompleted);
    setShown(finishLabel, isFinished);
    setShown(clearObj, isCompleted);
    setShown(disable, isFinished);
    setShown(shortcut, isOpen && hasWay);
    if (nameColor) setColor(questCategoryLabel, isFinished ? finishedColor : *nameColor);
    if (countColor) setColor(questRequireCount, isFinished ? finishedColor : *countColor);
}

void QuestInfoSlot::ShowNew(bool on) { setShown(newObj, on); }
void QuestInfoSlot::ShowSelectMarker(bool on) { setShown(slotSelected, on); }

void QuestInfoSlot::ShowLockTooltip(const std::string& why) {
    if (!lockTooltip || !lockTooltipLabel || lockTooltip->isShown()) return;
    setText(lockTooltipLabel, why);
    lockTooltip->show();
    callLater("HideLockTooltip", 2);
}
void QuestInfoSlot::HideLockTooltip() {
    cancelCalls("HideLockTooltip");
    setShown(lockTooltip, false);
}

REGISTER(QuestInfoSlot, Component) {
    FIELDS(questCategoryLabel, questRequireCount, summary, in_ProgressLabel, completedLabel, finishLabel, newObj,
           clearObj, disable, shortcut, slotSelected, lockTooltip, lockTooltipLabel);
    OPERATIONS(HideLockTooltip);
}

} // namespace game
