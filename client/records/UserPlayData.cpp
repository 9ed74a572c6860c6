#include "client/records/UserPlayData.h"

#include "engine/core/Class.h"

namespace game {

RECORD(UserPlayData::UserPlayCharacter) {
    FIELDS(owner, id, vnum, star, level, atk, def, hp, hp_maximum, cri_rate, cri_dmgrate, accuracy_rate, resist_rate,
           atk_speed, move_speed, recovery_rate, damage_deals, damage_count, damage_deals_normal, damage_count_normal,
           damage_hp, damage_count_hp, damage_hp_normal, damage_count_hp_normal, damage_info, bRevive, bScenarioHero,
           bFriend, type, itemInfo0, itemInfo1, itemInfo2, itemInfo3, itemInfo4, itemInfo5, runeInfo0, runeInfo1);
}
RECORD(UserPlayData) {
    FIELDS(dungeon_id, play_time, clear_zone, zone_count, cat_died, characters, opponents, Kills, BOSS, ELITE_1,
           ELITE_2, ELITE_3, ELITE_4, remainMyHeroCount, remainOpponentHeroCount, WorldBossScore);
}

} // namespace game
