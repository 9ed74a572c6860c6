#include "client/events/FestivalEventScript.h"

#include <algorithm>

#include "client/data/Quests.h"
#include "client/events/FestivalEventDayToggleScript.h"
#include "client/items/RewardPicture.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/requests/QuestRequests.h"
#include "client/records/EventRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static constexpr const char* chosenDay = "FESTIVAL_DAY";

static bool isFinal(const QuestInformation& quest) {
    const auto row = quest.proto();
    return row && row->type == QUEST_TYPE::FESTIVAL_COMPLETE;
}

static Shared<QuestInformation> finalQuest() {
    const auto quests = user().Festival();
    const auto found = std::ranges::find_if(quests, [](auto& quest) { return isFinal(*quest); });
    return found == quests.end() ? nullptr : *found;
}

// ---- Opening and closing ----

void FestivalEventScript::Initialize(int completedQuestId) { start(InitProcess(completedQuestId)); }

Task<> FestivalEventScript::InitProcess(int completedQuestId) {
    {
        BusySign busy;
        co_await user().quests().GetQuestInfo();
    }
    Info = user().FESTIVAL_INFO();
    UpdateDaysBtn();
    UpdateNewIconsDays();
    int day = PlayerPrefsScript::GetInt(chosenDay, 1);
    if (completedQuestId != -1) day = FindCompletedDay(completedQuestId);
    Select(day <= Today() ? day : 1);
}

void FestivalEventScript::BringToFront() { raiseDepths(object(), overResult); }

void FestivalEventScript::OnClose() {
    WorldMapScript::IsActivedFestivalObj = false; // otherwise the town would open the festival again
    if (!TellLobby("SwitchFestivalToMap")) CloseScreen(object());
}
void FestivalEventScript::LeaveForInventory() { TellLobby("CloseFestival"); }

void FestivalEventScript::onFrame() {
    const auto& festival = user().FESTIVAL_INFO();
    setText(RemainTime, festival ? festival->RemainTime2() : "");
    setShown(Clock, festival != nullptr);
    QuestList::onFrame();
}

// ---- Days ----

int FestivalEventScript::Today() const { return Info ? Info->CurrnetDay() : 0; }

int FestivalEventScript::FindCompletedDay(int completedQuestId) { return FestivalInformation::DayOf(completedQuestId); }
bool FestivalEventScript::CheckFestivalDay(int64_t id, int Dday) const {
    return FestivalInformation::DayOf(id) == (Dday == 0 ? SelectQuestDay : Dday);
}

bool FestivalEventScript::IsNewDayQuest(int Dday) const {
    return std::ranges::any_of(user().Festival(), [&](auto& quest) {
        if (isFinal(*quest) || !CheckFestivalDay(quest->proto_id, Dday)) return false;
        return quest->bNew ? quest->status != QUEST_STATUS::FINISH : quest->status == QUEST_STATUS::COMPLETED;
    });
}

void FestivalEventScript::UpdateDaysBtn() {
    for (int day = 1; auto& tab : Toggles) {
        if (tab) tab->Init(day <= Today());
        day++;
    }
}
void FestivalEventScript::UpdateNewIconsDays() {
    for (int day = 1; auto& tab : Toggles) {
        if (tab) tab->SetNewIcon(IsNewDayQuest(day));
        day++;
    }
}

void FestivalEventScript::Select(int day) {
    const int index = std::clamp(day, 1, std::max(static_cast<int>(Toggles.size()), 1)) - 1;
    const auto tab = index < static_cast<int>(Toggles.size()) ? Toggles[static_cast<size_t>(index)] : nullptr;
    if (!tab || !tab->Toggle) Refresh();
    else tab->Toggle->choose();
}

void FestivalEventScript::OnToggle(Toggle* tab) {
    const auto chosen =
        std::ranges::find_if(Toggles, [&](auto& day) { return day && tab && day->Toggle.get() == tab; });
    if (chosen == Toggles.end() || !tab->isOn()) return;
    const int day = (*chosen)->Day();
    if (day > Today()) {
        log::warning("[Festival] Not Access / User Day : {0} / toggle : {1}", Today(), day);
        UtilFunctions::CreateTooltipBox(tab->transform().position(), localized("Text_Festival_Locked", day));
        if (Today() >= 1) Select(SelectQuestDay);
        else Refresh();
        return;
    }
    SelectQuestDay = day;
    PlayerPrefsScript::SetInt(chosenDay, day);
    Refresh();
}

// ---- The list ----

void FestivalEventScript::Refresh() {
    const auto quests = user().Festival();
    std::vector<Shared<QuestInformation>> today;
    int finished = 0;
    IsAllQuestComplete = false;
    for (auto& quest : quests) {
        if (quest->status == QUEST_STATUS::FINISH) finished++; // the player has collected its reward
        if (isFinal(*quest)) IsAllQuestComplete |= quest->status == QUEST_STATUS::COMPLETED;
        else if (CheckFestivalDay(quest->proto_id) && SelectQuestDay <= Today()) today.push_back(quest);
    }
    const auto prize = finalQuest();
    if (prize && RewardIcon) {
        const auto row = prize->proto();
        showPicture(RewardIcon, {row->reward_0_type, row->reward_0_value_0, row->reward_0_value_1}, 70);
        RewardIcon->object().show();
    }
    setShown(allReceiveBtn, IsAllQuestComplete);
    setShown(allReceiveBtnOff, !IsAllQuestComplete);
    const int all = std::max(static_cast<int>(quests.size()), 1);
    if (IsAllQuestComplete) finished = all;
    if (ProgressBar) ProgressBar->set(static_cast<float>(finished) / static_cast<float>(all));
    setText(ProgressLabel, format("({0}%)", finished * 100 / all));
    UpdateNewIconsDays();
    List(std::move(today), QUEST_CATEGORY::FESTIVAL);
}

void FestivalEventScript::Reload() {
    Info = user().FESTIVAL_INFO();
    UpdateDaysBtn(); // a new day may have begun
    TellLobby("UpdateNotifies");
    Refresh();
}

void FestivalEventScript::ShowAllReceive_DisableBtn(bool inactive) { setShown(allQuestReceiveBtnOff, inactive); }

// ---- The final reward ----

void FestivalEventScript::OnFinalQuestReceive() {
    const auto prize = finalQuest();
    if (IsAllQuestComplete && prize && !LobbyMenu::bVisitOtherUserMode) start(ProcessReceive(prize->id));
}

void FestivalEventScript::OnClickFinalReward(Object* icon) {
    if (icon)
        UtilFunctions::CreateTooltipBox(icon->transform().position(), localized("Text_Festa_FinalReward"), false, false,
                                        0, 5);
}

REGISTER(FestivalEventScript, QuestList) {
    FIELDS(Toggles, allReceiveBtn, allReceiveBtnOff, allQuestReceiveBtnOff, Clock, RemainTime, ProgressLabel,
           ProgressBar, RewardIcon);
    OPERATIONS(Initialize, Refresh, OnToggle, OnFinalQuestReceive, OnClickFinalReward, OnClose);
}

} // namespace game
