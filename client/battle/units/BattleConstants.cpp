/*
 * Turns defence and elements into numbers that scale damage. Defence goes through a curve, while
 * elements go through a table lookup that the soul dungeon can replace, followed by the bonuses of
 * the two units.
 */
#include "client/battle/units/BattleConstants.h"

#include <algorithm>
#include <cmath>

#include "client/battle/EnterBattleInfo.h"
#include "engine/base/Number.h"
#include "engine/base/Portable.h"

namespace game {

// The row is the attacker here, unlike in the other two tables, where it is the target.
const BattleConstants::Factors BattleConstants::SoulPropertyAttack = {
    {1, 1.2f, 0.5f, 1, 1}, {0.5f, 1, 1.2f, 1, 1}, {1.2f, 0.5f, 1, 1, 1}, {1, 1, 1, 1, 0.5f}, {1, 1, 1, 0.5f, 1}};
const BattleConstants::Factors BattleConstants::SoulPropertyTarget = {
    {1, 0.8f, 2, 1, 1}, {2, 1, 0.8f, 1, 1}, {0.8f, 2, 1, 1, 1}, {1, 1, 1, 1, 2}, {1, 1, 1, 2, 1}};
const PROPERTY_TYPE BattleConstants::SoulActToProperty[6] = {PROPERTY_TYPE::None,  PROPERTY_TYPE::Fire,
                                                             PROPERTY_TYPE::Water, PROPERTY_TYPE::Forest,
                                                             PROPERTY_TYPE::Light, PROPERTY_TYPE::Dark};

// A defence of 10000 makes the base 2 * 0.5 = 1, so the curve is 1: a monster lets 0 through and a
// hero 0.1. Higher values push the curve above 1, and the clamp keeps the result from going
// negative. The percentage is rounded, so the result moves in steps of 0.01.
float BattleConstants::GetDEF(int value, bool bMonster) {
    const auto defence = static_cast<float>(std::max(0, value));
    const auto curve = static_cast<float>(power(2 * (defence / (defence + 10000)), defence / 10000 * 0.3f + 0.7f));
    const float percent = std::trunc(curve * (bMonster ? 100.0f : 90.0f) * 10) / 10;
    return clamp01(1 - static_cast<float>(roundToInt(percent)) / 100);
}

float BattleConstants::GetATKBuff(PROPERTY_TYPE attacker_type, PROPERTY_TYPE target_type, float addPropBuff,
                                  float decPropDebuff) {
    if (attacker_type == PROPERTY_TYPE::None || target_type == PROPERTY_TYPE::None) return 0;
    const int attacker = static_cast<int>(attacker_type) - 1, target = static_cast<int>(target_type) - 1;
    float factor = PropertyBuff[target][attacker];

    const EnterBattleInfo* battle = UtilFunctions::GetBattleInfo();
    if (battle && battle->world == WORLD_TYPE::SOUL) {
        // The clamp keeps the index inside the array. Act 0 gives None, which matches neither unit
        // because None has already returned.
        const PROPERTY_TYPE ofAct = SoulActToProperty[std::clamp(battle->Act, 0, 5)];
        if (attacker_type == ofAct) factor = SoulPropertyAttack[attacker][target];
        // Comes second, so this table wins if both units have the element of the act.
        if (target_type == ofAct) factor = SoulPropertyTarget[target][attacker];
    }

    using enum PROPERTY_TYPE;
    const bool lightAndDark =
        (attacker_type == Light && target_type == Dark) || (attacker_type == Dark && target_type == Light);
    // With both bonuses present, light against dark gets this fixed factor, even in the soul
    // dungeon.
    if (lightAndDark && addPropBuff > 0 && decPropDebuff > 0) return 1.2f;
    // Lets decPropDebuff also lower factors of 1 and more, but only between light and dark: 2 with
    // a debuff of 0.1 and no bonus becomes 1.9.
    const float reduction = lightAndDark && decPropDebuff > 0 ? decPropDebuff : 0;
    if (factor < 1) return factor - decPropDebuff;
    if (factor > 1) return factor + addPropBuff - reduction;
    return factor - reduction;
}

} // namespace game
