#pragma once

#include "client/events/QuestList.h"
#include "client/model/LobbyMenu.h"

namespace engine {
class Toggle;
}

namespace game {

// The quests, with a tab for each kind. Opened by the lobby, or over the result screen of a battle.
class QuestInfoScript : public QuestList {
public:
    // Set by the template "Quest".
    Ref<Toggle> dailyQuestBtn, weeklyQuestBtn, monthlyBtn, achievementBtn, scenarioBtn; // a group: one is on
    Ref<Object> dailyNewObj, weeklyNewObj, monthlyNewObj, achievementNewObj, scenarioNewObj;
    Ref<Object> allReceiveDisable; // covers the button that collects all rewards while it is disabled

    // The tab to open with. NONE: the first tab that has a reward to collect, or else the daily quests.
    static inline QUEST_CATEGORY& shortcutCategory = LobbyMenu::questCategory;
    // After the quests were open over a battle's result screen, LobbyMenu::current gets this value back.
    ECurrentMenu menuBefore = ECurrentMenu::Town;

    void Initialize();
    void BringToFront();
    void OnDailyQuests(Toggle* tab);
    void OnWeeklyQuests(Toggle* tab);
    void OnMonthlyQuests(Toggle* tab);
    void OnAchievements(Toggle* tab);
    void OnScenarioQuests(Toggle* tab);
    void ToLobby();

    Task<> InitializeProcess();
    Task<> ProcessQuests(QUEST_CATEGORY category);
    void RefreshQuests(const std::vector<Shared<QuestInformation>>& quests, QUEST_CATEGORY category);
    void CompletedQuestShowNewObj();

protected:
    void Reload() override;
    void ShowAllReceive_DisableBtn(bool inactive) override;
    void LeaveForInventory() override;

private:
    struct Tab;
    static const Tab tabs[5];
    void Choose(QUEST_CATEGORY category, const Toggle* tab);

    QUEST_CATEGORY shown = QUEST_CATEGORY::NONE;
    bool bFristShow = true; // true: the next choice of the daily tab is silent, as the screen usually opens with it
};

} // namespace game
