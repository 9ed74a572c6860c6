#pragma once

#include <vector>

#include "client/emulation/GuildWarLife.h"
#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

// The wars of the player's guild, one each day, and the player's attacks in them. GuildWarLife.h simulates the wars,
// GuildWarSeason.h has the results of all guilds.
class GuildWars {
public:
    explicit GuildWars(UserDataManagerStandalone& player) : player(player) {}
    static GuildWars& Of(const UserDataManagerStandalone& player) { return player.State<GuildWars>(); }

    Shared<GuildWarLife> war; // the wars of the player's guild; null until they are needed

    // Returns today's war. If the player is in no guild, shows him a message and returns null.
    Shared<GuildWarLife> Present();
    void Follow(); // ends wars of past days, pays their rewards and begins today's; needs a guild
    Shared<GuildWarInfo> StandingOf(const GuildWarInfo& day); // a copy with the guild's rank in the season
    std::vector<Shared<GuildSeasonRankingInfo>> SeasonPlaces(); // all guilds, the best first
    const std::vector<int>& BannedHeroes();
    Shared<Party> DeckOf(int64_t member, int deck);

    bool guildWarJoinInForTest = true; // whether the guild takes part in the wars from tomorrow on
    // What the player has done today, also in a guild that he has left.
    int attacks = 0;
    std::vector<int> guildWarBattleUsedCharVnums; // hero numbers (vnum) of the heroes that have attacked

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
