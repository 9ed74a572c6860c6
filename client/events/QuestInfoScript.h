#pragma once

#include "client/events/QuestList.h"
#include "client/model/LobbyMenu.h"

namespace engine {
class Toggle;
}

namespace game {

// The quests, with a tab for each kind. Opened by the lobby, or on the result of a battle.
class QuestInfoScript : public QuestList {
public:
    // Set by the template "Quest".
    Ref<Toggle> dailyQuestBtn, weeklyQuestBtn, monthlyBtn, achievementBtn, scenarioBtn; // a group: one is on
    Ref<Object> dailyNewObj, weeklyNewObj, monthlyNewObj, achievementNewObj, scenarioNewObj;
    Ref<Object> allReceiveDisable; // lies over the button that takes all rewards

    static inline QUEST_CATEGORY& shortcutCategory = LobbyMenu::questCategory; // the tab to open with; NONE: every day
    ECurrentMenu menuBefore = ECurrentMenu::Town; // on the result of a battle: closing the quests chooses it again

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
    bool bFristShow = true; // true: the screen itself chooses the daily tab next, without a sound
};

} // namespace game
