#pragma once

#include "client/model/UserDataManager.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Toggle;
} // namespace engine

namespace game {

class FriendRankInfoSlot;

// The ranking of the present or an earlier tower, either of all players, of the player's guild or of his friends.
class TowerRankingScript : public Component {
public:
    Ref<engine::ScrollView> ScrollView;
    Ref<engine::Grid> Grid;
    Ref<FriendRankInfoSlot> SlotBase; // hidden; copied for each player
    Ref<Label> TowerNoLabel, PageLabel;
    Ref<Object> PrevButtonObj, NextButtonObj; // to the previous and the next tower
    Ref<Object> PrevPageObj, NextPageObj;
    Ref<Object> NobodyObj; // shown if the list is empty

    void Initialize(int currentNo);
    Task<> InitializeProcess(int no, int page); // does nothing while another page is loading
    void OnPrevRanking();
    void OnNextRanking();
    void OnPrevPage();
    void OnNextPage();
    void OnRankAll(Toggle* toggle) { Choose(*toggle, UserDataManager::TOWER_RANK_MODE::All); }
    void OnRankGuild(Toggle* toggle) { Choose(*toggle, UserDataManager::TOWER_RANK_MODE::Guild); }
    void OnRankFriend(Toggle* toggle) { Choose(*toggle, UserDataManager::TOWER_RANK_MODE::Friend); }
    void OnClose();

    static constexpr int PAGE_LENGTH = 100;
    int CurrentPage = 0;
    int TodayTowerNo = 0, CurrentTowerNo = 0;
    UserDataManager::TOWER_RANK_MODE RankMode = UserDataManager::TOWER_RANK_MODE::All;

private:
    void Choose(const Toggle& toggle, UserDataManager::TOWER_RANK_MODE mode);
    bool bInitializing = false;
};

} // namespace game
