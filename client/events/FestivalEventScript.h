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

// The screen of the festival, with a tab for each day's quests and a final reward for finishing all quests. The
// festival begins on a different date for each player.
class FestivalEventScript : public QuestList {
public:
    // Set by the template "FestivalPanel".
    std::vector<Ref<FestivalEventDayToggleScript>> Toggles; // one for each day
    Ref<Object> allReceiveBtn, allReceiveBtnOff; // the button for the final reward, and its disabled look
    Ref<Object> allQuestReceiveBtnOff; // the disabled look of the button that collects the day's rewards
    Ref<Object> Clock; // contains a clock icon and RemainTime
    Ref<Label> RemainTime, ProgressLabel;
    Ref<engine::ProgressBar> ProgressBar;
    Ref<Sprite> RewardIcon;

    Shared<FestivalInformation> Info; // null: there is no festival
    int SelectQuestDay = 1;
    bool IsAllQuestComplete = false;

    // Opens the day of the quest `completedQuestId`. -1: the day that the player has chosen last.
    void Initialize(int completedQuestId);
    void BringToFront();
    void Refresh();
    void OnToggle(Toggle* tab);
    void OnFinalQuestReceive();
    void OnClickFinalReward(Object* icon);
    void OnClose();

    // Whether the quest belongs to the day `Dday`; 0: to the selected day.
    bool CheckFestivalDay(int64_t id, int Dday = 0) const;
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
    int Today() const; // the player's day of the festival, from 1; 0 or less: it has not begun for him
};

} // namespace game
