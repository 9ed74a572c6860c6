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

Shared<GuildInfo> newGuild(int number); // from 0; without its members
std::string memberName(int number);
Shared<GuildMemberInformation> newMember(const UserDataManagerStandalone& server, int64_t pzguid, int number);
void beginDay(GuildInfo& guild, GuildMemberInformation& member);
// firstName: the number of the first member's name; the others follow it.
void addMembers(const UserDataManagerStandalone& server, GuildInfo& guild, int number, int firstName);
void addApplicants(const UserDataManagerStandalone& server, GuildInfo& guild, int count); // until five wait

// What only members know of their guild.
struct GuildLife {
    DateTime founded; // by the player; the earliest date: by others, long ago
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
void noteVisits(const GuildInfo& guild, int64_t player, GuildLife& life); // of today, but for those of the player

// Writes the guild on the card of one of its members.
template <class Card>
void showGuild(Card& card, const GuildInfo& guild) {
    card.guildId = guild.id;
    card.guildInfo = make<FriendGuidlInfo>(FriendGuidlInfo{guild.emblem, guild.name});
}

} // namespace game
