#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/GuildInfo.h"

// Made-up guilds, and what goes on in them. Names and texts come from the tables: Text_GuildName_1, Text_MemberName_1 and
// so on.
namespace game {

struct GuildRaidInfo;

inline constexpr int firstGuilds = 10;
inline constexpr int rankedGuilds = 100; // the best of which the player can see

Shared<GuildInfo> newGuild(int number); // from 0; without its members
std::string memberName(int number);
Shared<GuildMemberInformation> newMember(const UserDataManagerStandalone& server, int64_t pzguid, int number);
// firstName: the number of the first member's name; the others follow it.
void addMembers(const UserDataManagerStandalone& server, GuildInfo& guild, int number, int firstName);
// Somebody who wants to join it at this time. Null: all who might are there already.
Shared<GuildMemberInformation> newCaller(const UserDataManagerStandalone& server, const GuildInfo& guild,
                                         DateTime when);

// What only members know of their guild.
struct GuildLife {
    DateTime founded; // by the player; the earliest date: by others, long ago
    DateTime joined, left; // by the player
    std::vector<Shared<GuildHistory>> chronicle; // the latest first, like the notes
    std::vector<Shared<UserForumData>> notes;
    int64_t lastNote = 0;
    std::set<int64_t> votes; // notes that the player has judged
    Shared<GuildRaidInfo> raid;
    Shared<GuildRaidInfo> fought; // in which the player's fight began; null: he does not fight
    DateTime raidDay;
    int chosenRaid = 0; // the stage of the next one; 0: one that fits
    int raidReward = 0; // guild points that wait
};
Shared<GuildLife> newLife(const GuildInfo& guild);
// When players ask to join a guild on this day. They hear soon of one that the player has founded.
std::vector<DateTime> callsOn(DateTime day, const GuildInfo& guild, const GuildLife& life);

// Writes the guild on the card of one of its members.
template <class Card>
void showGuild(Card& card, const GuildInfo& guild) {
    card.guildId = guild.id;
    card.guildInfo = make<FriendGuidlInfo>(FriendGuidlInfo{guild.emblem, guild.name});
}

} // namespace game
