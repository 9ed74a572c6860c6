#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformationFriend;

struct FriendGuidlInfo {
    int emblem = 0;
    std::string name;
};

// Another player, who does not have to be a friend.
struct FriendInformation {
    int64_t pzguid = 0;
    std::string kId;
    std::string name;
    int level = 0;
    int exp = 0;
    // How many expansions the player has bought for each inventory.
    int heroSlots = 0;
    int itemSlots = 0;
    int grinderSlots = 0;
    int runeSlots = 0;
    DateTime lastPlayTime;
    Shared<CharacterInformationFriend> leaderInfo;
    DateTime nextFriendshipSendableDate;
    DateTime nextFriendUsableDate;
    int64_t guildId = 0;
    Shared<FriendGuidlInfo> guildInfo; // null: in no guild

    int HERO_SLOTS() const;
    int ITEM_SLOTS() const;
    std::string LastPlayTimeSpan() const; // "2 hours 5 minutes ago"; empty: just now
    bool CAN_USE() const; // whether the leader hero can be borrowed now

    virtual ~FriendInformation() = default;
};

} // namespace game
