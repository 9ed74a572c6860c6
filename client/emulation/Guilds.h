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

// Returns the player with this account; null if he is not in the list.
template <class Player>
Shared<Player> playerIn(const std::vector<Shared<Player>>& players, int64_t pzguid) {
    const auto found = std::ranges::find(players, pzguid, [](auto& player) { return player->pzguid; });
    return found == players.end() ? nullptr : *found;
}

// The guilds of a game without a server, and the player's guild. Made-up members come online each day and earn points
// for their guild. Follow() simulates the time since its last call. Raids and wars of the player's guild are in
// GuildRaids.h and GuildWars.h.
class Guilds {
public:
    struct Day { // what the player has done and collected today
        DateTime livedUntil; // until when all guilds were simulated
        int unpaidWork = 0; // the player's points of earlier days, for which he gets guild coins
        bool hasSigned = false; // the player has checked in
        bool hasThanks = false; // the player has collected the reward for the guild's check-ins
        bool isBlessed = false; // the player has switched on the guild's buff
        int64_t lastGuild = 0; // id of the guild that pays the player's rewards for last week; 0: his present guild
        // Whether last week's rewards were collected. Also true if the player gets none.
        bool hasContributionReward = false, hasRankReward = false;
        int raidEntries = 0;
        std::vector<int64_t> raidHeroes; // ids of the heroes that have fought in the raid today
    };
    // A guild's rank in a week, the rank as a percentage of all guilds, and the points that the members have earned.
    struct Week {
        int rank = 0, percent = 100, total = 0;
    };

    explicit Guilds(UserDataManagerStandalone& player) : player(player) {}
    static Guilds& Of(const UserDataManagerStandalone& player) { return player.State<Guilds>(); }

    // ---- All guilds ----

    const ListOf<GuildInfo>& All(); // the first call creates the guilds with their members
    Shared<GuildInfo> Find(int64_t id); // null if there is none
    Shared<GuildInfo> With(int64_t member); // the guild of this player; null if he has none
    void Rank(); // sets the ranks by the points of this week

    // ---- The player's guild ----

    Shared<GuildInfo> own; // null: the player is in no guild
    Shared<GuildLife> life; // what only members of `own` see, such as its raid and notes; null without a guild
    Day day;
    ListOf<GuildInfo> asked; // copies of the guilds that the player has asked to join; null: none

    // Simulates all guilds until now and returns the player's guild. If he has none, shows a message and returns null.
    Shared<GuildInfo> Present();
    // Returns the player's guild if he is its master. Otherwise shows him a message and returns null.
    Shared<GuildInfo> Led();
    // Makes the player a member. `founded` is the present time if he has just founded the guild. By default, other
    // players founded it long ago.
    void Enter(const Shared<GuildInfo>& guild, DateTime founded = {});
    void Leave();
    void HearAnswers(); // lets the player join the first guild that has accepted him
    void LetIn(const Shared<GuildMemberInformation>& newcomer, DateTime when);
    // Adds an entry to the chronicle of the player's guild.
    void Note(GuildHistory::Type type, std::string user1, std::string user2 = {},
              DateTime when = UserDataManager::Now());

    // ---- Days and weeks (GuildDays.cpp) ----

    void Follow(); // simulates all guilds until now
    // Computes a guild's check-ins and points, and those of its members, for the day and the week of `when`.
    void CountWork(GuildInfo& guild, DateTime when) const;
    int Contribute(const WorldDungeonRewardData& stage, bool hasWon); // returns the guild's points for this battle
    Row<CGuildAttendReward> Thanks() const; // the reward for today's check-ins that the player can collect; null: none
    void SendThanks();
    int TakePay(); // returns the guild coins for `unpaidWork`, which is 0 afterwards
    Week LastWeek(); // the guild's result of last week, which decides the player's rewards
    static bool RaiseLevel(GuildInfo& guild); // false: too few points, or the highest level
    void TellNews(LobbyNewInfo& news);

    void Translate(const Translation& translate) const;

private:
    GuildMemberInformation& Self() const;
    void LiveUntil(DateTime until); // simulates all guilds up to this time, at most to the end of the day
    void EndDay(DateTime next); // pays what is due and resets the counters of the day
    void SendLastRewards(); // mails last week's rewards that the player has not collected
    void SendEarnings(); // when the player leaves his guild: mails all earnings that he has not collected
    void CloseWeek(); // stores the week's results, which are paid during the next week
    // Raises the guild's level if it has enough points. If the player is its master, he has to raise the level himself.
    void Grow(GuildInfo& guild) const;
    void NoteVisits(DateTime from, DateTime until); // adds the check-ins of other members to the chronicle
    void MeetCallers(DateTime from, DateTime until); // lets made-up players join the player's guild or apply for it
    DateTime MemberSince(int64_t other) const; // when another member has joined; DateTime(): long ago

    UserDataManagerStandalone& player;
    ListOf<GuildInfo> guildList;
    std::map<int64_t, Shared<GuildLife>> lives; // by guild id: all guilds that the player has joined
    std::map<int64_t, DateTime> newcomers; // by account: when made-up players have joined the player's guild
    std::map<int64_t, Week> lastWeeks; // last week's results by guild id
};

} // namespace game
