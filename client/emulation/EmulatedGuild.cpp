#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetGuildRecommentList(bool joinable, Callback<ListOf<GuildInfo>> onResponse) {
    return NotEmulated("GetGuildRecommentList");
}

Task<> UserDataManagerStandalone::GetGuildSearch(std::string name, Callback<Shared<GuildInfo>> onResponse) {
    return NotEmulated("GetGuildSearch");
}

Task<> UserDataManagerStandalone::GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) {
    return NotEmulated("GetGuildAwaitingList");
}

Task<> UserDataManagerStandalone::GetGuildInfo(int64_t id, Callback<Shared<GuildInfo>> onResponse) {
    return NotEmulated("GetGuildInfo");
}

Task<> UserDataManagerStandalone::RequestGuildJoin(int64_t id, Callback<bool> onDirectJoined) {
    return NotEmulated("RequestGuildJoin");
}

Task<> UserDataManagerStandalone::CancelGuildJoin(int64_t id) { return NotEmulated("CancelGuildJoin"); }

Task<> UserDataManagerStandalone::CreateGuild(std::string name, bool freeJoin, Callback<bool> onResponse) {
    return NotEmulated("CreateGuild");
}

Task<> UserDataManagerStandalone::UpdateGuildInfo(std::string notice, std::string introduce) {
    return NotEmulated("UpdateGuildInfo");
}

Task<> UserDataManagerStandalone::SetGuildJoinType(int64_t guild_id, bool bFree, Callback<bool> response) {
    return NotEmulated("SetGuildJoinType");
}

Task<> UserDataManagerStandalone::AgreeGuildRequest(int64_t guild_id, int64_t pzguid, Callback<bool> onResponse) {
    return NotEmulated("AgreeGuildRequest");
}

Task<> UserDataManagerStandalone::RejectGuildRequest(int64_t guild_id, int64_t pzguid) {
    return NotEmulated("RejectGuildRequest");
}

Task<> UserDataManagerStandalone::ExileGuildMemeber(int64_t pzguid, Callback<bool> onResponse) {
    return NotEmulated("ExileGuildMemeber");
}

Task<> UserDataManagerStandalone::ChangeGuildOwner(int64_t pzguid) { return NotEmulated("ChangeGuildOwner"); }

Task<> UserDataManagerStandalone::WithdrawalGuild() { return NotEmulated("WithdrawalGuild"); }

Task<> UserDataManagerStandalone::DeleteGuild(Callback<bool> onResponse) { return NotEmulated("DeleteGuild"); }

Task<> UserDataManagerStandalone::GetGuildMemberLeaderInfo(
    int64_t pzguid, Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    return NotEmulated("GetGuildMemberLeaderInfo");
}

} // namespace game
