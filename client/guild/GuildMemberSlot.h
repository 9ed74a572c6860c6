#pragma once

#include "client/social/FriendInfoSlot.h"

namespace engine {
class Sprite;
}

namespace game {

struct GuildInfo;
struct GuildMemberInformation;
struct GuildRaidInfo;

// Shows a member of a guild, or a player who asks to join: in the hall, in the master's lists and in the raid's
// ranking.
class GuildMemberSlot : public FriendInfoSlot {
public:
    Ref<Object> AttendanceButton, AttendanceButtonOff, AttendanceCheck, VisitButton;
    Ref<Object> LeaderIcon, DisBandButton, EntrustButton, DeportButton;
    Ref<Object> ButtonsGroup_Base; // buttons for members
    Ref<Object> ButtonsGroup_Request; // buttons for players who ask to join
    Ref<Object> GuildContributionContainer_RankingEvent, GuildContributionContainer_Normal;
    Ref<Label> todayContribution, weekContribution, weekContributionNormal;
    Ref<Label> rankingLabel, damageLabel, damagePrevLabel, damagePercentLabel, joinCountLabel;
    Ref<Sprite> rankerIcon; // a medal for the first three ranks
    Ref<Sprite> damageGauge; // full for the member with the most damage

    using FriendInfoSlot::Initialize;
    // If `guildInfo` is null, as in the raid's ranking, the master's icon and buttons stay as they are.
    void Initialize(const Shared<GuildInfo>& guildInfo, const Shared<GuildMemberInformation>& fi);
    void SetRequestMode(bool isRequest);
    void SetRaidJoinCount();
    // Shows the member's damage as a percentage of `raidAllHP`, the health of all bosses and elites of the raid. The
    // bar compares it with `best`, the highest damage of a member.
    void SetRaidInfo(int raidAllHP, int best);
    void SetRanking(int ranking);

    const Shared<GuildInfo>& GuildData() const { return guild; }
    const Shared<GuildMemberInformation>& GuildMember() const { return member; }
    Shared<GuildRaidInfo> GuildRaidData;

private:
    Shared<GuildInfo> guild;
    Shared<GuildMemberInformation> member;
};

} // namespace game
