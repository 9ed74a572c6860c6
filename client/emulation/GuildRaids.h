#pragma once

#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

struct GuildRaidInfo;
struct UserPlayData;
struct WorldDungeonRewardData;

// The raid of the player's guild, in a game without a server. The next raid begins on the day after the present one's
// last boss was beaten, or else on Monday. Each day, members get new entries, all heroes may fight again, and made-up
// members fight too.
class GuildRaids {
public:
    explicit GuildRaids(UserDataManagerStandalone& player) : player(player) {}
    static GuildRaids& Of(const UserDataManagerStandalone& player) { return player.State<GuildRaids>(); }

    // Returns today's raid. If the player is in no guild, shows him a message and returns null.
    Shared<GuildRaidInfo> Present();
    static WorldDungeonRewardData StageOf(const GuildRaidInfo& raid);
    // Returns the raid in which the player's present fight began, even if the next raid has begun meanwhile.
    GuildRaidInfo& OfFight() const;
    void CountDamage(const UserPlayData& fight);
    void FinishZone(GuildRaidInfo& raid);

private:
    Shared<GuildRaidInfo> NewRaid();
    int SuitableRaid() const; // the id of a raid that suits the player's heroes
    void LetMembersFight(GuildRaidInfo& raid, int fights); // simulates fights of the made-up members

    UserDataManagerStandalone& player;
    bool hasEarlierRewards = false; // whether a guild has paid the player for zones that it won before he joined
};

} // namespace game
