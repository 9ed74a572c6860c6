/*
 * Implements the modifiers whose result depends on another stat, on health, on chance or on
 * earlier hits.
 */
#include "client/battle/statuses/StatModifiers.h"

#include "client/battle/PlayerController.h"
#include "client/data/UtilRandom.h"
#include "engine/core/Object.h"

namespace game {

// Takes the factor of the last threshold reached, or 1 below the first. With thresholds 0.3 and
// 0.6 and factors 1.5 and 2, a rate of 0.5 gives 1.5. The thresholds must ascend, since the search
// stops at the first one above the rate.
static float factorFor(float rate, const std::vector<float>& thresholds, const std::vector<float>& factors) {
    float factor = 1;
    for (size_t i = 0; i < std::min(thresholds.size(), factors.size()) && rate >= thresholds[i]; i++)
        factor = factors[i];
    return factor;
}

HitInfo Mod_AttackUp::Attack(PlayerController&, HitInfo hit) {
    hit.Damage = added(hit.Damage, share(hit.Damage, amount));
    return hit;
}

int Mod_AttackPointUpPerDefPoint::AttackPoint(PlayerController& unit, int attack) {
    return attack + share(unit.DefPoint(), Amount);
}

HitInfo Mod_AttackPointPerEnemyHP::Attack(PlayerController&, HitInfo hit) {
    if (hit.Victim) hit.Damage = share(hit.Damage, factorFor(hit.Victim->HPRate(), PerCost, AmountList));
    return hit;
}

int Mod_DefPointUpPerHP::DefAmount(PlayerController& unit, int defence) {
    return share(defence, factorFor(unit.HPRate(), PerHPList, DefUpAmount));
}

HitInfo Mod_Defense::OnHit(PlayerController&, HitInfo hit) {
    if (UtilFunctions::GetRand() > Rate) return hit;
    // Sent before the changes below, so the message carries the unreduced damage.
    if (Owner) Owner->send("OnDefense", hit);
    hit.Damage = share(hit.Damage, DamageMultiply);
    hit.bUseHitEffect = false;
    hit.Accuracy = 0;
    return hit;
}

HitInfo Mod_SkillAttackCritical::Attack(PlayerController&, HitInfo hit) {
    // The first call sets the flag, so later hits pass unchanged even while the modifier stays
    // attached.
    if (std::exchange(bUsed, true)) return hit;
    hit.bCritical = true;
    hit.Damage = share(hit.Damage, 1.5f);
    return hit;
}

} // namespace game
