#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/UserPlayData.h"

namespace game {

Request<Shared<GuildRaidInfo>> UserDataManagerStandalone::GetGuildRaidInfo(int64_t guildID,
                                                                           Callback<Shared<GuildRaidInfo>> OnResponse,
                                                                           bool bShowMsg) {
    co_await WaitForRandom();
    auto raid = make<GuildRaidInfo>();
    raid->raid_dungeon_id = raid->next_raid_dungeon_id = 1;
    raid->raid_close_datetime = Now().addDays(1);
    OnResponse(raid);
}

Request<bool> UserDataManagerStandalone::SetGuildRaidDungeon(int dungeonID, Callback<bool> onReserved) {
    co_await NotEmulated("SetGuildRaidDungeon");
}

Request<bool, std::string> UserDataManagerStandalone::EnterGuildRaidCheck(Shared<Party> enterParty,
                                                                          Shared<GuildMemberInformation> mercenary,
                                                                          Callback<bool, std::string> onResponse) {
    co_await NotEmulated("EnterGuildRaidCheck");
}

Request<bool, std::string> UserDataManagerStandalone::EnterGuildRaid(Shared<Party> enterParty,
                                                                     Shared<GuildMemberInformation> mercenary,
                                                                     Callback<bool, std::string> onResponse) {
    co_await NeedsServer("EnterGuildRaid");
}

Request<bool> UserDataManagerStandalone::ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData> playData) {
    co_await NotEmulated("ClearGuildRaidZone");
}

Request<> UserDataManagerStandalone::LeaveGuildRaid(DungeonLeaveReason reason, Shared<UserPlayData> playData) {
    co_await NotEmulated("LeaveGuildRaid");
}

Request<int> UserDataManagerStandalone::RequestGuildRaidReward(Callback<int> OnResponse) {
    co_await NotEmulated("RequestGuildRaidReward");
}

} // namespace game
