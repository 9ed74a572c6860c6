#pragma once

#include <algorithm>
#include <map>
#include <string>

#include "client/data/Row.h"
#include "client/emulation/GeneratedGuilds.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/GuildInfo.h"

namespace game {

struct CGuildAttendReward;
struct LobbyNewInfo;
class Translation;
struct WorldDungeonRewardData;

// Null if he is not among them.
template <class Player>
Shared<Player> playerIn(const std::vector<Shared<Player>>& players, int64_t pzguid) {
    const auto found = std::ranges::find(players, pzguid, [](auto& player) { return player->pzguid; });
    return found == players.end() ? nullptr : *found;
}

// The guilds of a game without a server, and the player's place among them. Their members come by and work day by day, also
// while he is away; Follow makes up for it. What he and his guild do together stands in GuildRaids.h and GuildWars.h.
class Guilds {
public:
    struct Day { // what the player has done and fetched today, or this week
        DateTime livedUntil; // by all guilds
        int unpaidWork = 0; // of the days before
        bool hasSigned = false, hasThanks = false, isBlessed = false;
        int64_t lastGuild = 0; // for which he has worked last week; 0: what his guild has earned is his
        bool hasContributionReward = false, hasRankReward = false; // of last week
        int raidEntries = 0;
        std::vector<int64_t> raidHeroes; // who have fought
    };
    struct Week { // of a guild
        int rank = 0, percent = 100, total = 0;
    };

    explicit Guilds(UserDataManagerStandalone& player) : player(player) {}
    static Guilds& Of(const UserDataManagerStandalone& player) { return player.State<Guilds>(); }

    // ---- Which there are ----

    const ListOf<GuildInfo>& All(); // made by the first call, with their members
    Shared<GuildInfo> Find(int64_t id); // null if there is none
    Shared<GuildInfo> With(int64_t member); // null if he is in none
    void Rank(); // by what they have done this week

    // ---- The player's ----

    Shared<GuildInfo> own; // null without one
    Shared<GuildLife> life; // what its members know
    Day day;
    ListOf<GuildInfo> asked; // to let him in: copies; null until he asks one

    Shared<GuildInfo> Present(); // brought up to now; null without one, and then he is told so
    Shared<GuildInfo> Led(); // the same if he is not its master
    void Enter(const Shared<GuildInfo>& guild, DateTime founded = {}); // without a date long ago
    void Leave();
    void HearAnswers(); // of those that he has asked
    void LetIn(const Shared<GuildMemberInformation>& newcomer, DateTime when);
    void Note(GuildHistory::Type type, std::string user1, std::string user2 = {},
              DateTime when = UserDataManager::Now()); // in the chronicle

    // ---- Days and weeks (GuildDays.cpp) ----

    void Follow(); // lets all guilds live until now
    void CountWork(GuildInfo& guild, DateTime when) const; // as the pages show it
    int Contribute(const WorldDungeonRewardData& stage, bool hasWon); // returns the points for the player's guild
    Row<CGuildAttendReward> Thanks() const; // that wait for him because so many have checked in; null: none
    void SendThanks();
    int TakePay(); // guild coins for his work of the days before
    Week LastWeek(); // that he is paid for
    static bool RaiseLevel(GuildInfo& guild); // false: it has not worked enough
    void TellNews(LobbyNewInfo& news);

    void Translate(const Translation& translate) const;

private:
    GuildMemberInformation& Self() const;
    void LiveUntil(DateTime until); // on the same day
    void EndDay(DateTime next); // and begins this one
    void SendLastRewards(); // of the week before, which he has not fetched
    void SendEarnings(); // all that waits for him in his guild
    void CloseWeek(); // notes what the guilds are paid for until the next one ends
    void Grow(GuildInfo& guild) const; // if its master is made up, too
    void NoteVisits(DateTime from, DateTime until); // of others, in the chronicle
    void MeetCallers(DateTime from, DateTime until); // who want to join the player's guild
    DateTime MemberSince(int64_t other) const; // the earliest date: he has always been one

    UserDataManagerStandalone& player;
    ListOf<GuildInfo> guildList;
    std::map<int64_t, Shared<GuildLife>> lives; // of all that the player has been in
    std::map<int64_t, DateTime> newcomers; // since when they are members
    std::map<int64_t, Week> lastWeeks; // by guild
};

} // namespace game
