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

// Requests about friends, mails, forums and invitations. Call them through UserDataManager::social().
class SocialRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/SocialRequests.inc"
#undef REQUEST
};

} // namespace game
