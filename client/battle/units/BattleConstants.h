#pragma once

#include "client/data/Elements.h"
#include "client/model/BattleKind.h"

namespace game {

// Time limits, and the two factors between an attack and its damage.
class BattleConstants {
public:
    // Seconds.
    static constexpr float GOLDENCAT_PLAYTIME = PlayTimes::GoldenCat;
    static constexpr float GUILDRAID_PLAYTIME = PlayTimes::GuildRaid; // practice too
    static constexpr float BATTLE_PLAYTIME = PlayTimes::Arena;
    static constexpr float GUILDARENA_PLAYTIME = PlayTimes::GuildArena;
    static constexpr float WORLDBOSS_PLAYTIME = PlayTimes::WorldBoss;

    using Factors = float[5][5]; // by PROPERTY_TYPE - 1
    static constexpr const Factors& PropertyBuff = elementFactors; // [target][attacker]
    static const Factors SoulPropertyAttack; // [attacker][target], if the attacker has the element of the act
    static const Factors SoulPropertyTarget; // [target][attacker], if the target has it
    static const PROPERTY_TYPE SoulActToProperty[6]; // the element of each act of the soul dungeon

    // The share of the damage that passes the defence, 0 to 1.
    static float GetDEF(int value, bool bMonster);
    // The factor between two elements. `addPropBuff` is the attacker's extra damage, `decPropDebuff` the target's
    // reduction. In the soul dungeon it depends on the act of the current battle.
    static float GetATKBuff(PROPERTY_TYPE attacker_type, PROPERTY_TYPE target_type, float addPropBuff,
                            float decPropDebuff);
};

} // namespace game
