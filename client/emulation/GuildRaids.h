#pragma once

#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

struct GuildRaidInfo;
struct UserPlayData;
struct WorldDungeonRewardData;

// The raid of the player's guild. When its last boss has fallen, another one begins on the next day, else on Monday. Entries
// and heroes are free again every day, and other members fight too.
class GuildRaids {
public:
    explicit GuildRaids(UserDataManagerStandalone& player) : player(player) {}
    static GuildRaids& Of(const UserDataManagerStandalone& player) { return player.State<GuildRaids>(); }

    Shared<GuildRaidInfo> Present(); // null without a guild, and then the player is told so
    static WorldDungeonRewardData StageOf(const GuildRaidInfo& raid);
    GuildRaidInfo& OfFight() const; // in which the player's fight began, also when the next one has taken its place
    void CountDamage(const UserPlayData& fight);
    void FinishZone(GuildRaidInfo& raid);

private:
    Shared<GuildRaidInfo> New();
    int Fitting() const; // a stage
    void LetMembersFight(GuildRaidInfo& raid, int fights); // all but the player

    UserDataManagerStandalone& player;
    bool areThanksGiven = false; // for the part of the first guild's raid that was over before
};

} // namespace game
