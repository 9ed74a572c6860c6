#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetUserInfo(
    int64_t pzguid, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) {
    log::error("[GetUserInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetFriendLeaderInfo(
    int64_t friend_pzguid,
    Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    log::error("[GetFriendLeaderInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetFriendPartyInformation(
    int64_t targetPZGUID, Callback<ById<CharacterInformation>, ById<NewItemInformation>,
                                   ById<RuneInformation>, Shared<PartyInformation>>
                              response) {
    log::error("[GetFriendPartyInformation] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetFriendByKIDs(std::vector<std::string> KIDs,
                                               Callback<ListOf<FriendInformation>> response) {
    log::error("[GetFriendByKIDs] not built yet");
    co_return;
}

} // namespace game
