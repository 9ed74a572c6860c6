#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetGuildRaidInfo(int64_t guildID, Callback<Shared<GuildRaidInfo>> OnResponse,
                                                bool bShowMsg) {
    log::error("[GetGuildRaidInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SetGuildRaidDungeon(int dungeonID, Callback<bool> onReserved) {
    log::error("[SetGuildRaidDungeon] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EnterGuildRaidCheck(Shared<Party> enterParty,
                                                   Shared<GuildMemberInformation> mercenary,
                                                   Callback<bool, std::string> onResponse) {
    log::error("[EnterGuildRaidCheck] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EnterGuildRaid(Shared<Party> enterParty,
                                              Shared<GuildMemberInformation> mercenary,
                                              Callback<bool, std::string> onResponse) {
    log::error("[EnterGuildRaid] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::ClearGuildRaidZone(Callback<bool> onResponse, Shared<UserPlayData> playData) {
    log::error("[ClearGuildRaidZone] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::LeaveGuildRaid(DungeonLeaveReason reason, Shared<UserPlayData> playData) {
    log::error("[LeaveGuildRaid] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildRaidReward(Callback<int> OnResponse) {
    log::error("[RequestGuildRaidReward] not built yet");
    co_return;
}

} // namespace game
