#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetGuildRecommentList(bool joinable, Callback<ListOf<GuildInfo>> onResponse) {
    log::error("[GetGuildRecommentList] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildSearch(std::string name, Callback<Shared<GuildInfo>> onResponse) {
    log::error("[GetGuildSearch] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) {
    log::error("[GetGuildAwaitingList] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildInfo(int64_t id, Callback<Shared<GuildInfo>> onResponse) {
    log::error("[GetGuildInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildJoin(int64_t id, Callback<bool> onDirectJoined) {
    log::error("[RequestGuildJoin] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::CancelGuildJoin(int64_t id) {
    log::error("[CancelGuildJoin] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::CreateGuild(std::string name, bool freeJoin, Callback<bool> onResponse) {
    log::error("[CreateGuild] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::UpdateGuildInfo(std::string notice, std::string introduce) {
    log::error("[UpdateGuildInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SetGuildJoinType(int64_t guild_id, bool bFree, Callback<bool> response) {
    log::error("[SetGuildJoinType] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::AgreeGuildRequest(int64_t guild_id, int64_t pzguid,
                                                 Callback<bool> onResponse) {
    log::error("[AgreeGuildRequest] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RejectGuildRequest(int64_t guild_id, int64_t pzguid) {
    log::error("[RejectGuildRequest] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::ExileGuildMemeber(int64_t pzguid, Callback<bool> onResponse) {
    log::error("[ExileGuildMemeber] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::ChangeGuildOwner(int64_t pzguid) {
    log::error("[ChangeGuildOwner] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::WithdrawalGuild() {
    log::error("[WithdrawalGuild] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::DeleteGuild(Callback<bool> onResponse) {
    log::error("[DeleteGuild] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildMemberLeaderInfo(
    int64_t pzguid,
    Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    log::error("[GetGuildMemberLeaderInfo] not built yet");
    co_return;
}

} // namespace game
