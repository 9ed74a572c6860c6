#include "client/records/GuildInfo.h"

#include "client/records/CharacterInformation.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/store/Settings.h"

namespace game {

int GuildInfo::pct() const {
    if (total == 1) return 0;
    return roundToInt((static_cast<float>(rank) - 1) / (static_cast<float>(total) - 1) * 100);
}

DateTime GuildInfo::LastVisitToBoard() {
    return DateTime(tryInt64(Settings::text(PREF_LAST_SEEN_TIME, "0")).value_or(0));
}
bool GuildInfo::IsNewOnBoard(DateTime written, DateTime lastVisit) {
    return written - lastVisit > TimeSpan::seconds(10);
}

RECORD_FROM(GuildMemberInformation, FriendInformation) {
    FIELDS(bTodayAttendanced, todayContribution, weekContribution, raid_damage, prev_raid_damge, join_count);
}
RECORD(GuildInfo) {
    FIELDS(id, name, notice, introduce, members, max_members, join_free, owner, owner_leader_vnum, level, exp, point,
           checkCount, prevCheckCount, emblem, todayContributionTotal, weekContributionTotal, rank, total,
           join_request_date, guild_members, awaiting_members, hasReward, hasBuff, hasContributionReward,
           hasContributionRankReward, guildBoardLastUpdate, guildBoardRecentMessage);
}
RECORD(GuildHistory) { FIELDS(type, user1, user2, date); }

} // namespace game
