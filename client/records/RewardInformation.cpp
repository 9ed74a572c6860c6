/*
 * Registers the reward fields of a server answer. gainedMinutes and gainedGuildPoints are left
 * out, because they are computed when the player gets the reward and are not part of the answer.
 */
#include "client/records/RewardInformation.h"

#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RuneInformation.h"

namespace game {

RECORD(RewardInformation) {
    FIELDS(GOLD, SOUL_COIN, HEROADVENT_COST, EXP, USER_EXP, CASH, FRIENDSHIP, HONOR, DUNGEON_COST, DUNGEON_COST_BY_RUNE,
           ARENA_COST, GOLDEN_TICKET, GUILD_POINT, EVENT_ITEM_00, ITEM, ITEM_UPGRADE_BY_RUNE, RUNE, HERO, GRINDER,
           COSTUME, NORMAL_SCROLL, RARE_SCROLL, SOULSTONE, GEM, EXP2X, GuildContribution, CURRENCY, OTHERS);
}

} // namespace game
