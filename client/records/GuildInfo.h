#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/records/FriendInformation.h"
#include "engine/base/Enum.h"

namespace game {

struct GuildMemberInformation : FriendInformation {
    bool bTodayAttendanced = false;
    int todayContribution = 0;
    int weekContribution = 0;
    int raid_damage = 0;
    int prev_raid_damge = 0;
    int join_count = 0; // raid entries used today
};

struct GuildInfo {
    int64_t id = 0;
    std::string name;
    std::string notice; // plain text or a localisation key
    std::string introduce;
    int members = 0;
    int max_members = 0;
    bool join_free = false;
    int64_t owner = 0; // pzguid of the guild master
    int owner_leader_vnum = 0;
    int level = 0;
    int exp = 0;
    int point = 0;
    int checkCount = 0;
    int prevCheckCount = 0;
    int emblem = 0;
    int todayContributionTotal = 0;
    int weekContributionTotal = 0;
    int rank = 0;
    int total = 0;
    DateTime join_request_date;
    std::optional<std::vector<Shared<GuildMemberInformation>>> guild_members;
    std::optional<std::vector<Shared<GuildMemberInformation>>> awaiting_members;
    bool hasReward = false;
    bool hasBuff = false;
    bool hasContributionReward = false;
    bool hasContributionRankReward = false;
    DateTime guildBoardLastUpdate;
    std::string guildBoardRecentMessage; // author and text: "Ann: Hello!"

    int pct() const; // position in the weekly ranking in percent: 0 is the first guild, 100 the last
    bool IsGuildBoardUpdated() const { return IsNewOnBoard(guildBoardLastUpdate); }

    // Key of the setting that stores when the player last read the guild's board.
    static constexpr const char* PREF_LAST_SEEN_TIME = "GuildBoard_LastSeenTime";
    static DateTime LastVisitToBoard();
    // Whether a post was written more than 10 seconds after the player last read the board.
    static bool IsNewOnBoard(DateTime written, DateTime lastVisit = LastVisitToBoard());
};

struct GuildHistory {
    MEMBER_ENUM(Type, ModifyNotice, ModifyIntroduce, Joined, Leave, ChangeOwner, Exile, Attendance);

    Type type = Type::ModifyNotice;
    std::string user1;
    std::string user2;
    DateTime date;
};

} // namespace game
