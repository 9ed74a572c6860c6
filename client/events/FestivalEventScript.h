#pragma once

#include "client/events/QuestList.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
class Toggle;
} // namespace engine

namespace game {

class FestivalEventDayToggleScript;
struct FestivalInformation;

// The festival: a tab for each day with that day's quests, and a big prize for finishing them all. The days count
// from the player's own start.
class FestivalEventScript : public QuestList {
public:
    // Set by the template "FestivalPanel".
    std::vector<Ref<FestivalEventDayToggleScript>> Toggles; // by day
    Ref<Object> allReceiveBtn, allReceiveBtnOff; // the big prize
    Ref<Object> allQuestReceiveBtnOff; // lies over the button that takes the day's rewards
    Ref<Object> Clock; // with RemainTime
    Ref<Label> RemainTime, ProgressLabel;
    Ref<engine::ProgressBar> ProgressBar;
    Ref<Sprite> RewardIcon;

    Shared<FestivalInformation> Info; // null: there is no festival
    int SelectQuestDay = 1;
    bool IsAllQuestComplete = false; // the big prize waits

    void Initialize(int completedQuestId); // a row of the quest table, whose day is shown; -1: the day chosen last
    void BringToFront();
    void Refresh();
    void OnToggle(Toggle* tab);
    void OnFinalQuestReceive();
    void OnClickFinalReward(Object* icon);
    void OnClose();

    bool CheckFestivalDay(int64_t id, int Dday = 0) const; // the quest belongs to that day; 0: to the selected one
    static int FindCompletedDay(int completedQuestId);
    bool IsNewDayQuest(int Dday) const;
    void UpdateDaysBtn();
    void UpdateNewIconsDays();

    void onFrame() override;

protected:
    void Reload() override;
    void ShowAllReceive_DisableBtn(bool inactive) override;
    void LeaveForInventory() override;

private:
    Task<> InitProcess(int completedQuestId);
    void Select(int day);
    int Today() const; // of the festival
};

} // namespace game
