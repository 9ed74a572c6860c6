#include "client/events/QuestInfoScript.h"

#include <algorithm>

#include "client/events/QuestDetailSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/QuestNews.h"
#include "client/model/Tutorial.h"
#include "client/model/requests/QuestRequests.h"
#include "client/records/QuestInformation.h"
#include "client/ui/Screens.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

struct QuestInfoScript::Tab {
    QUEST_CATEGORY category;
    Ref<Toggle> QuestInfoScript::* toggle;
    Ref<Object> QuestInfoScript::* badge;
    void (QuestInfoScript::*handler)(Toggle* tab);
};
const QuestInfoScript::Tab QuestInfoScript::tabs[] = {
    {QUEST_CATEGORY::DAILY, &QuestInfoScript::dailyQuestBtn, &QuestInfoScript::dailyNewObj,
     &QuestInfoScript::OnDailyQuests},
    {QUEST_CATEGORY::WEEKLY, &QuestInfoScript::weeklyQuestBtn, &QuestInfoScript::weeklyNewObj,
     &QuestInfoScript::OnWeeklyQuests},
    {QUEST_CATEGORY::SCENARIO, &QuestInfoScript::scenarioBtn, &QuestInfoScript::scenarioNewObj,
     &QuestInfoScript::OnScenarioQuests},
    {QUEST_CATEGORY::ACHIEVEMENT, &QuestInfoScript::achievementBtn, &QuestInfoScript::achievementNewObj,
     &QuestInfoScript::OnAchievements},
    {QUEST_CATEGORY::MONTHLY, &QuestInfoScript::monthlyBtn, &QuestInfoScript::monthlyNewObj,
     &QuestInfoScript::OnMonthlyQuests},
};

// ---- Opening and closing ----

void QuestInfoScript::Initialize() { start(InitializeProcess()); }

Task<> QuestInfoScript::InitializeProcess() {
    BusySign busy;
    OnDetailInfoForQuest(nullptr);
    co_await user().quests().GetQuestInfo();
    CompletedQuestShowNewObj();
    const bool hasTab = std::ranges::count(tabs, shortcutCategory, &Tab::category) > 0;
    const auto* gift = std::ranges::find_if(tabs, [](auto& tab) { return hasGift(user(), tab.category); });
    const QUEST_CATEGORY usual = gift == std::end(tabs) ? QUEST_CATEGORY::DAILY : gift->category;
    const QUEST_CATEGORY wanted = hasTab ? shortcutCategory : usual;
    for (auto& tab : tabs)
        if (auto& toggle = this->*tab.toggle) toggle->set(false);
    for (auto& tab : tabs) {
        const auto& toggle = this->*tab.toggle;
        if (tab.category != wanted || !toggle) continue;
        // If the toggle is on already, set() does not call its handler.
        if (toggle->isOn()) (this->*tab.handler)(toggle.get());
        else toggle->set(true);
    }
    Tutorial::SendTutorialMessage("EVENT_QUEST_OPEN");
}

void QuestInfoScript::BringToFront() { raiseDepths(object(), overResult); }

void QuestInfoScript::ToLobby() {
    bFristShow = true;
    if (TellLobby("CloseQuest")) return;
    LobbyMenu::current = menuBefore;
    CloseScreen(object());
}

void QuestInfoScript::LeaveForInventory() {
    TellLobby("CloseQuest");
    bFristShow = true;
}

// ---- Tabs ----

void QuestInfoScript::OnDailyQuests(Toggle* tab) { Choose(QUEST_CATEGORY::DAILY, tab); }
void QuestInfoScript::OnWeeklyQuests(Toggle* tab) { Choose(QUEST_CATEGORY::WEEKLY, tab); }
void QuestInfoScript::OnMonthlyQuests(Toggle* tab) { Choose(QUEST_CATEGORY::MONTHLY, tab); }
void QuestInfoScript::OnAchievements(Toggle* tab) { Choose(QUEST_CATEGORY::ACHIEVEMENT, tab); }
void QuestInfoScript::OnScenarioQuests(Toggle* tab) { Choose(QUEST_CATEGORY::SCENARIO, tab); }

void QuestInfoScript::Choose(QUEST_CATEGORY category, const Toggle* tab) {
    if (!tab || !tab->isOn()) return;
    const bool isSilent = category == QUEST_CATEGORY::DAILY && std::exchange(bFristShow, false);
    if (!isSilent) UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    start(ProcessQuests(category));
}

Task<> QuestInfoScript::ProcessQuests(QUEST_CATEGORY category) {
    shown = category;
    shortcutQuestID = -1;
    BusySign busy;
    co_await nextFrame();
    if (shown != category) co_return; // another tab was chosen meanwhile
    RefreshQuests(user().QuestsOf(category), category);
    if (category == QUEST_CATEGORY::DAILY) TellLobby("UpdateDailyQuestClearStatus");
}

void QuestInfoScript::RefreshQuests(const std::vector<Shared<QuestInformation>>& quests, QUEST_CATEGORY category) {
    // The tabs' badges have to be updated before List() marks the quests as seen.
    CompletedQuestShowNewObj();
    List(quests, category);
}

void QuestInfoScript::Reload() {
    TellLobby("UpdateNotifies");
    start(ProcessQuests(shown));
}

void QuestInfoScript::CompletedQuestShowNewObj() {
    for (auto& tab : tabs) setShown(this->*tab.badge, user().IS_NEWQUEST(tab.category));
}

void QuestInfoScript::ShowAllReceive_DisableBtn(bool inactive) { setShown(allReceiveDisable, inactive); }

REGISTER(QuestInfoScript, QuestList) {
    FIELDS(dailyQuestBtn, weeklyQuestBtn, monthlyBtn, achievementBtn, scenarioBtn, dailyNewObj, weeklyNewObj,
           monthlyNewObj, achievementNewObj, scenarioNewObj, allReceiveDisable);
    OPERATIONS(Initialize, OnDailyQuests, OnWeeklyQuests, OnMonthlyQuests, OnAchievements, OnScenarioQuests, ToLobby);
}

} // namespace game
