#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class RowList;
class Toggle;
} // namespace engine

namespace game {

class GuildWarBattleInfoScript;
class GuildWarSeasonRecord;
struct TotalSeasonRankingInfo;

// The best guilds of this season and of the last one, and the place of the player's guild.
class GuildWarTotalRankingScript : public Component {
public:
    Ref<GuildWarSeasonRecord> MyGuildRecord;
    Ref<RowList> RankingList; // of GuildWarSeasonGuildRankingSlot
    Ref<Label> NoRanking;
    Ref<Toggle> CurrentToggle, PreviousToggle;
    Ref<GuildWarBattleInfoScript> BattleInfoScript; // knows the player's guild

    void Initialize();
    void OnCurrentSeasonRankingMenu(Toggle* toggle);
    void OnPreviousSeasonRankingMenu(Toggle* toggle);
    void OnClose();

    Shared<TotalSeasonRankingInfo> currentSeasonRankingInfo, previousSeasonRankingInfo; // until it is opened again

private:
    void Show(bool isCurrent);
    Task<> GetRanking(bool isCurrent);

    Running<> loading;
};

} // namespace game
