#pragma once

#include <vector>

#include "client/emulation/GuildWarLife.h"
#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

// The wars of the player's guild, one each day, and what he may do in them. GuildWarLife.h fights them, GuildWarSeason.h knows
// how the other guilds fare.
class GuildWars {
public:
    explicit GuildWars(UserDataManagerStandalone& player) : player(player) {}
    static GuildWars& Of(const UserDataManagerStandalone& player) { return player.State<GuildWars>(); }

    Shared<GuildWarLife> war; // of the player's guild; null until it is needed

    Shared<GuildWarLife> Present(); // of today; null without a guild, and then the player is told so
    void Follow(); // ends what is over, and pays for it
    Shared<GuildWarInfo> StandingOf(const GuildWarInfo& day); // with its place in the season
    std::vector<Shared<GuildSeasonRankingInfo>> SeasonPlaces(); // of all guilds, the best first
    const std::vector<int>& BannedHeroes();
    Shared<Party> DeckOf(int64_t member, int deck);

    bool guildWarJoinInForTest = true; // the guild, in the next war
    // What the player has done on this day, also for a guild that he has left.
    int attacks = 0;
    std::vector<int> guildWarBattleUsedCharVnums; // that have attacked: their kinds

private:
    void Begin();
    void BeginDay(DateTime date);
    void EndDay();
    void PayFor(GuildWarRewardType period, DateTime day);

    UserDataManagerStandalone& player;
    DateTime day;
    std::vector<int> bannedHeroes;
};

} // namespace game
