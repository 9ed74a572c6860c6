#pragma once

#include "client/social/FriendInfoSlot.h"

namespace engine {
class Sprite;
}

namespace game {

struct GuildInfo;
struct GuildMemberInformation;
struct GuildRaidInfo;

// A member of a guild, or a player who applies for it: in the hall, in the master's lists and in the raid's ranking.
class GuildMemberSlot : public FriendInfoSlot {
public:
    Ref<Object> AttendanceButton, AttendanceButtonOff, AttendanceCheck, VisitButton;
    Ref<Object> LeaderIcon, DisBandButton, EntrustButton, DeportButton;
    Ref<Object> ButtonsGroup_Base, ButtonsGroup_Request; // for members, and for those who wait for an answer
    Ref<Object> GuildContributionContainer_RankingEvent, GuildContributionContainer_Normal;
    Ref<Label> todayContribution, weekContribution, weekContributionNormal;
    Ref<Label> rankingLabel, damageLabel, damagePrevLabel, damagePercentLabel, joinCountLabel;
    Ref<Sprite> rankerIcon, damageGauge; // the medal of the first three

    using FriendInfoSlot::Initialize;
    void Initialize(const Shared<GuildInfo>& guildInfo, const Shared<GuildMemberInformation>& fi); // null: in a raid
    void SetRequestMode(bool isRequest);
    void SetRaidJoinCount();
    void SetRaidInfo(int raidAllHP, int best); // the health of all units together, the damage of the best member
    void SetRanking(int ranking);

    const Shared<GuildInfo>& GuildData() const { return guild; }
    const Shared<GuildMemberInformation>& GuildMember() const { return member; }
    Shared<GuildRaidInfo> GuildRaidData;

private:
    Shared<GuildInfo> guild;
    Shared<GuildMemberInformation> member;
};

} // namespace game
