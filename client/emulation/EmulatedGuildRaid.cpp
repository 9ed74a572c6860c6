#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetGuildRaidInfo(int64_t guildID, Callback<Shared<GuildRaidInfo>> OnResponse,
                                                   bool bShowMsg) {
    return NotEmulated("GetGuildRaidInfo");
}

Task<> UserDataManagerStandalone::SetGuildRaidDungeon(int dungeonID, Callback<bool> onReserved) {
    return NotEmulated("SetGuildRaidDungeon");
}

Task<> UserDataManagerStandalone::EnterGuildRaidCheck(Shared<Party> enterParty,
                                                      Shared<GuildMemberInformation> mercenary,
                                                      Callback<bool, std::string> onResponse) {
    return NotEmulated("EnterGuildRaidCheck");
}

Task<> UserDataManagerStandalone::EnterGuildRaid(Shared<Party> enterParty, Shared<GuildMemberInformation> mercenary,
                                                 Callback<bool, std::string> onResponse) {
    return NotEmulated("EnterGuildRaid");
}

Task<> UserDataManagerStandalone::ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData> playData) {
    return NotEmulated("ClearGuildRaidZone");
}

Task<> UserDataManagerStandalone::LeaveGuildRaid(DungeonLeaveReason reason, Shared<UserPlayData> playData) {
    return NotEmulated("LeaveGuildRaid");
}

Task<> UserDataManagerStandalone::RequestGuildRaidReward(Callback<int> OnResponse) {
    return NotEmulated("RequestGuildRaidReward");
}

} // namespace game
