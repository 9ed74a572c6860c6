#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetUserInfo(
    int64_t pzguid, Callback<Shared<FriendInformation>, ById<CharacterInformation>, Shared<Party>> response) {
    return NotEmulated("GetUserInfo");
}

Task<> UserDataManagerStandalone::GetFriendLeaderInfo(
    int64_t friend_pzguid,
    Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    return NotEmulated("GetFriendLeaderInfo");
}

Task<> UserDataManagerStandalone::GetFriendPartyInformation(
    int64_t targetPZGUID, Callback<ById<CharacterInformation>, ById<NewItemInformation>,
                                   ById<RuneInformation>, Shared<PartyInformation>>
                              response) {
    return NotEmulated("GetFriendPartyInformation");
}

Task<> UserDataManagerStandalone::GetFriendByKIDs(std::vector<std::string> KIDs,
                                                  Callback<ListOf<FriendInformation>> response) {
    return NotEmulated("GetFriendByKIDs");
}

} // namespace game
