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

// Shows the best guilds of this season or of the last one, and the rank of the player's guild.
class GuildWarTotalRankingScript : public Component {
public:
    Ref<GuildWarSeasonRecord> MyGuildRecord;
    Ref<RowList> RankingList; // each row is a GuildWarSeasonGuildRankingSlot
    Ref<Label> NoRanking;
    Ref<Toggle> CurrentToggle, PreviousToggle;
    Ref<GuildWarBattleInfoScript> BattleInfoScript; // supplies the data of the player's guild

    void Initialize();
    void OnCurrentSeasonRankingMenu(Toggle* toggle);
    void OnPreviousSeasonRankingMenu(Toggle* toggle);
    void OnClose();

    // Kept until the screen is opened again, so that changing the tab needs no further request.
    Shared<TotalSeasonRankingInfo> currentSeasonRankingInfo, previousSeasonRankingInfo;

private:
    void Show(bool isCurrent);
    Task<> GetRanking(bool isCurrent);

    Running<> loading;
};

} // namespace game
