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
    Ref<Toggle> dailyQuestBtn, weeklyQuestBtn, monthlyBtn, achievementBtn, scenarioBtn; // one of the tabs is always on
    Ref<Object> dailyNewObj, weeklyNewObj, monthlyNewObj, achievementNewObj, scenarioNewObj;
    Ref<Object> allReceiveDisable; // the disabled look of the button that collects all rewards

    // The tab to open with. NONE: the first tab that has a reward to collect, or else the daily quests.
    static inline QUEST_CATEGORY& shortcutCategory = LobbyMenu::questCategory;
    // If this screen was opened from the result screen of a battle, closing it sets LobbyMenu::current to this value.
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
    bool bFristShow = true; // true: the daily tab opens without a click sound
};

} // namespace game
