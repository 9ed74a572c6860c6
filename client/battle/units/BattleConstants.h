#pragma once

#include "client/data/Elements.h"
#include "client/model/BattleKind.h"

namespace game {

// Time limits of battles, and how defence and elements change damage.
class BattleConstants {
public:
    // Time limits in seconds.
    static constexpr float GOLDENCAT_PLAYTIME = PlayTimes::GoldenCat;
    static constexpr float GUILDRAID_PLAYTIME = PlayTimes::GuildRaid; // also for practice raids
    static constexpr float BATTLE_PLAYTIME = PlayTimes::Arena;
    static constexpr float GUILDARENA_PLAYTIME = PlayTimes::GuildArena;
    static constexpr float WORLDBOSS_PLAYTIME = PlayTimes::WorldBoss;

    using Factors = float[5][5]; // both indices are a PROPERTY_TYPE - 1
    static constexpr const Factors& PropertyBuff = elementFactors; // [target][attacker]
    // Damage factors in the soul dungeon, for attackers with the element of the act: [attacker][target].
    static const Factors SoulPropertyAttack;
    // Damage factors in the soul dungeon, for targets with the element of the act: [target][attacker].
    static const Factors SoulPropertyTarget;
    static const PROPERTY_TYPE SoulActToProperty[6]; // the element of each act of the soul dungeon

    // Returns the share of the damage that the defence lets through, 0 to 1.
    static float GetDEF(int value, bool bMonster);
    // Returns the factor by which the elements of two units change damage. 0: one unit has no element, and the factor
    // must not be used. `addPropBuff` is added to factors above 1, `decPropDebuff` is subtracted from factors below 1.
    static float GetATKBuff(PROPERTY_TYPE attacker_type, PROPERTY_TYPE target_type, float addPropBuff,
                            float decPropDebuff);
};

} // namespace game
