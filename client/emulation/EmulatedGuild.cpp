#include "client/emulation/GeneratedPlayers.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"

namespace game {

Request<ListOf<GuildInfo>> UserDataManagerStandalone::GetGuildRecommentList(bool joinable,
                                                                            Callback<ListOf<GuildInfo>> onResponse) {
    co_await NotEmulated("GetGuildRecommentList");
}

Request<Shared<GuildInfo>> UserDataManagerStandalone::GetGuildSearch(std::string name,
                                                                     Callback<Shared<GuildInfo>> onResponse) {
    co_await NotEmulated("GetGuildSearch");
}

Request<ListOf<GuildInfo>> UserDataManagerStandalone::GetGuildAwaitingList(Callback<ListOf<GuildInfo>> onResponse) {
    co_await NotEmulated("GetGuildAwaitingList");
}

// The guild of the player and some of his friends.
Request<Shared<GuildInfo>> UserDataManagerStandalone::GetGuildInfo(int64_t id, Callback<Shared<GuildInfo>> onResponse) {
    co_await WaitForRandom();
    MakeFriends();
    auto guild = make<GuildInfo>();
    guild->id = id;
    guild->name = "DefaultGuild";
    guild->members = guild->max_members = 20;
    guild->owner = userinfo->pzguid;
    auto& members = guild->guild_members.emplace();
    for (auto& [pzguid, player] : *friendInfos) {
        if (members.size() == 19) break;
        auto member = make<GuildMemberInformation>();
        static_cast<FriendInformation&>(*member) = *player;
        member->leaderInfo = make<CharacterInformationFriend>(*player->leaderInfo);
        members.push_back(member);
    }
    auto self = make<GuildMemberInformation>();
    self->pzguid = userinfo->pzguid;
    self->name = userinfo->username;
    self->level = userinfo->level;
    if (auto* hero = charInfo->find(userinfo->leaderHeroID)) self->leaderInfo = leaderOf(self->pzguid, **hero);
    members.push_back(self);
    onResponse(guild);
}

Request<bool> UserDataManagerStandalone::RequestGuildJoin(int64_t id, Callback<bool> onDirectJoined) {
    co_await NotEmulated("RequestGuildJoin");
}

Request<bool> UserDataManagerStandalone::CancelGuildJoin(int64_t id, Callback<bool> onResponse) {
    co_await NotEmulated("CancelGuildJoin");
}

Request<bool> UserDataManagerStandalone::CreateGuild(std::string name, bool freeJoin, Callback<bool> onResponse) {
    co_await NotEmulated("CreateGuild");
}

Request<> UserDataManagerStandalone::UpdateGuildInfo(std::string notice, std::string introduce) {
    co_await NotEmulated("UpdateGuildInfo");
}

Request<bool> UserDataManagerStandalone::SetGuildJoinType(int64_t guild_id, bool bFree, Callback<bool> response) {
    co_await NotEmulated("SetGuildJoinType");
}

Request<bool> UserDataManagerStandalone::AgreeGuildRequest(int64_t guild_id, int64_t pzguid,
                                                           Callback<bool> onResponse) {
    co_await NotEmulated("AgreeGuildRequest");
}

Request<> UserDataManagerStandalone::RejectGuildRequest(int64_t guild_id, int64_t pzguid) {
    co_await NotEmulated("RejectGuildRequest");
}

Request<bool> UserDataManagerStandalone::ExileGuildMemeber(int64_t pzguid, Callback<bool> onResponse) {
    co_await NotEmulated("ExileGuildMemeber");
}

Request<> UserDataManagerStandalone::ChangeGuildOwner(int64_t pzguid) { co_await NotEmulated("ChangeGuildOwner"); }

Request<> UserDataManagerStandalone::WithdrawalGuild() { co_await NotEmulated("WithdrawalGuild"); }

Request<bool> UserDataManagerStandalone::DeleteGuild(Callback<bool> onResponse) { co_await NotEmulated("DeleteGuild"); }

Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> UserDataManagerStandalone::
    GetGuildMemberLeaderInfo(
        int64_t pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    co_await NotEmulated("GetGuildMemberLeaderInfo");
}

} // namespace game
