#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

class CharacterInformation;
struct FriendInformation;
class NewItemInformation;
class Party;
struct PartyInformation;
struct RewardInformation;
class RuneInformation;
struct UserForumData;
struct UserForumInformation;

// Friends, mail, forums and invitations: UserDataManager::social().
class SocialRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/SocialRequests.inc"
#undef REQUEST
};

} // namespace game
