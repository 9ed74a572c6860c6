#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
} // namespace engine

namespace game {

class FriendStageInfoSlot;
class TowerHistoryRow;

// Shows the player's results in the present tower and in earlier towers, and his best result ever.
class TowerMyInfoScript : public Component {
public:
    Ref<FriendStageInfoSlot> UserInfo;
    Ref<Label> RankLabel, ClearStageLabel, ClearTimespan;
    Ref<Label> HighestRankLabel, HighestStageLabel, HighestTimespan;
    std::vector<Ref<Object>> RankMarkObjs, HighestRankMarkObjs; // for the ranks 1, 2, 3 and so on
    Ref<Object> HistoryButtonObj, HistoryPrevObj, HistoryNextObj;
    Ref<Object> HistoryObj; // the list of earlier towers; shown instead of HistoryButtonObj
    Ref<Object> NoHistoryObj; // shown if the list is empty
    Ref<Grid> HistoryGrid;
    Ref<TowerHistoryRow> HistoryBase; // hidden; copied for each tower

    void Initialize(int towerNo);
    void OnTopAgain() { ShowPlayer(); }
    Task<> InitializeProcess(int towerNo);
    void OnShowHistory() { start(HistoryProcess(TowerNo)); }
    Task<> HistoryProcess(int inCurrentNo);
    void OnPrevHistory() { start(HistoryProcess(currentNo - PAGE_LENGTH)); }
    void OnNextHistory() { start(HistoryProcess(currentNo + PAGE_LENGTH)); }
    void OnHideHistory();
    static std::string MakeTimeSpanString(int64_t seconds); // "3 days 6 hours"

    static constexpr int PAGE_LENGTH = 5;
    int TowerNo = 0;
    int currentNo = 0; // the page shows the towers before the tower with this number

private:
    void ShowPlayer();
};

// A line in the list of earlier towers.
class TowerHistoryRow : public Component {
public:
    Ref<Label> RoundLabel, RankLabel, TimeLabel;
};

} // namespace game
