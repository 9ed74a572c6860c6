#include "client/records/FriendInformation.h"

#include "client/data/Constants.h"
#include "client/records/CharacterInformation.h"

namespace game {

int FriendInformation::HERO_SLOTS() const { return Constants::HeroSlots(heroSlots); }
int FriendInformation::ITEM_SLOTS() const { return Constants::ItemSlots(itemSlots); }

RECORD(FriendGuidlInfo) { FIELDS(emblem, name); }
RECORD(FriendInformation) {
    FIELDS(pzguid, kId, name, level, exp, heroSlots, itemSlots, grinderSlots, runeSlots, lastPlayTime, leaderInfo,
           nextFriendshipSendableDate, nextFriendUsableDate, guildId, guildInfo);
}

} // namespace game
