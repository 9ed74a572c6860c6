#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Task.h"

namespace engine {
class RowList;
class Toggle;
} // namespace engine

namespace game {

class WorldBossMyScoreInfo;
class WorldBossRankRewardListScript;
class WorldBossRankSlotScript;
class WorldBossUserDeckScript;
struct WorldBossInfo;
struct WorldBossRankInfo;

// The rankings of the world boss, each with the player's own rank above it, and the list of rewards for the ranks.
class WorldBossRankListScript : public Component {
public:
    MEMBER_ENUM(RankListMode, WORLD_BOSS_CURRENT_RANK, WORLD_BOSS_MY_GUILD, WORLD_BOSS_MY_FRIEND, WORLD_BOSS_PREV_RANK,
                WORLD_BOSS_REWARD);

    // Set by the template.
    std::vector<Ref<Toggle>> TogglesMenu; // a tab for each mode; the name of its object is the mode's number, from 0
    Ref<WorldBossRankSlotScript> MySlot;
    Ref<RowList> ListGrid;
    Ref<Object> ListFrame; // hidden while the rewards are shown
    Ref<WorldBossRankRewardListScript> RewardListScript;
    Ref<WorldBossMyScoreInfo> MyScore; // shown together with the rewards
    Ref<WorldBossUserDeckScript> PartyInfoScript;
    Ref<Object> EmptyLabel;

    void Initialize(const Shared<WorldBossInfo>& boss);
    void OnToggle(Toggle* toggle);
    void OnRankReward(Toggle* toggle);
    void OnViewUserParty(WorldBossRankSlotScript* row);
    void Onclose();

    RankListMode CurrnetMode() const { return ListMode; }
    std::vector<Shared<WorldBossRankInfo>> RankInfoList; // the rows of the ranking that is shown

private:
    static constexpr size_t maxRows = 100;

    void Choose(RankListMode mode);
    static RankListMode RankListModeIndxParser(const Toggle& toggle);
    Task<> RefreshProcess();
    Task<> ShowMyScore();
    void RankListInfoBuild();
    void ShowRows();

    RankListMode ListMode = RankListMode::WORLD_BOSS_CURRENT_RANK;
    Shared<WorldBossInfo> BossInfo;
    Running<> loading;
};

} // namespace game
