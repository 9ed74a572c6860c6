#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/GuildInfo.h"

// Made-up guilds, and what goes on in them. Names and texts come from the tables: Text_GuildName_1, Text_MemberName_1
// and so on.
namespace game {

struct GuildRaidInfo;

inline constexpr int firstGuilds = 10;
inline constexpr int rankedGuilds = 100; // number of guilds that the rankings claim to have; only the best ones exist

// Makes up a guild, without a list of members. `number` counts from 0.
Shared<GuildInfo> newGuild(int number);
std::string memberName(int number);
Shared<GuildMemberInformation> newMember(const UserDataManagerStandalone& server, int64_t pzguid, int number);
// Fills the guild's list of members. `number` is the guild's number from 0, `firstName` the number of the first
// member's name in memberName().
void addMembers(const UserDataManagerStandalone& server, GuildInfo& guild, int number, int firstName);
// Returns a made-up player who asks to join the guild. Null: all possible names are in use.
Shared<GuildMemberInformation> newCaller(const UserDataManagerStandalone& server, const GuildInfo& guild,
                                         DateTime when);

// Further data of a guild that the player has joined, such as its chronicle, its raid and the player's votes.
struct GuildLife {
    DateTime founded; // when the player founded the guild; DateTime() if another player did
    DateTime joined, left; // when the player last joined and left the guild
    std::vector<Shared<GuildHistory>> chronicle; // the latest entry first
    std::vector<Shared<UserForumData>> notes; // the latest first
    int64_t lastNote = 0;
    std::set<int64_t> votes; // ids of the notes for which the player has voted
    Shared<GuildRaidInfo> raid;
    Shared<GuildRaidInfo> fought; // the raid of the player's present fight; null: he does not fight
    DateTime raidDay;
    int chosenRaid = 0; // id of the stage that was chosen for the next raid; 0: one that suits the player
    int raidReward = 0; // guild points that the player can collect
};
Shared<GuildLife> newLife(const GuildInfo& guild);
// Returns the times of this day at which players ask to join the guild.
std::vector<DateTime> callsOn(DateTime day, const GuildInfo& guild, const GuildLife& life);

// Writes the guild's name and emblem into the record of one of its members.
template <class Card>
void showGuild(Card& card, const GuildInfo& guild) {
    card.guildId = guild.id;
    card.guildInfo = make<FriendGuidlInfo>(FriendGuidlInfo{guild.emblem, guild.name});
}

} // namespace game
