#include "client/records/FriendInformation.h"

#include "client/records/CharacterInformation.h"

namespace game {

RECORD(FriendGuidlInfo) { FIELDS(emblem, name); }
RECORD(FriendInformation) {
    FIELDS(pzguid, kId, name, level, exp, heroSlots, itemSlots, grinderSlots, runeSlots, lastPlayTime, leaderInfo,
           nextFriendshipSendableDate, nextFriendUsableDate, guildId, guildInfo);
}

} // namespace game
