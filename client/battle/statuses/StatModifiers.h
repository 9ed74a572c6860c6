#pragma once

#include <vector>

#include "client/battle/statuses/Modifier.h"
#include "engine/base/Number.h"

namespace engine {
class Object;
}

namespace game {

// ---- By a share of the value, or by an amount ----

struct Mod_Amount : Modifier {
    explicit Mod_Amount(float amount) : amount(amount) {}
    float amount;
};

#define MODIFIER(Name, Value, hook, rule)                                \
    struct Name : Mod_Amount {                                           \
        using Mod_Amount::Mod_Amount;                                    \
        Value hook(PlayerController&, Value v) override { return rule; } \
    }

MODIFIER(Mod_AttackPointUp, int, AttackPoint, v + share(v, amount));
MODIFIER(Mod_DefPointUp, int, DefAmount, v + share(v, amount));
MODIFIER(Mod_TakeHealUp, int, HealAmount, v + share(v, amount));
MODIFIER(Mod_AttackSpeedUp, float, AttackSpeed, v + v * amount);
MODIFIER(Mod_MoveSpeedUp, float, RunSpeed, v + v * amount);
MODIFIER(Mod_CriticalRateUp, float, CriticalRate, v + amount);
MODIFIER(Mod_CriticalUp, float, CriticalRate, v + amount);
MODIFIER(Mod_HitRateUp, float, HitRate, v + amount);
MODIFIER(Mod_PhysResist, float, PhysResist, clamp01(v + amount));
MODIFIER(Mod_ResistUp, float, PhysResist, v + v * amount);
// Battles never call SpAmount and CriticalPoint, so these two modifiers do nothing.
MODIFIER(Mod_SPAmountUp, float, SpAmount, v* amount);
MODIFIER(Mod_CriticalDamageUp, int, CriticalPoint, v + share(v, amount));

#undef MODIFIER

struct Mod_AttackUp : Mod_Amount {
    using Mod_Amount::Mod_Amount;
    HitInfo Attack(PlayerController&, HitInfo hit) override;
};

// ---- Depending on another value, or on the hit ----

struct Mod_AttackPointUpPerDefPoint : Modifier {
    explicit Mod_AttackPointUpPerDefPoint(float amount) : Amount(amount) {}
    int AttackPoint(PlayerController& unit, int attack) override;
    float Amount; // share of the defence that is added to the attack
};

// Multiplies the damage of attacks by a factor that depends on the enemy's share of health (0 to 1). The factor
// AmountList[i] applies from the threshold PerCost[i] up to the next threshold.
struct Mod_AttackPointPerEnemyHP : Modifier {
    Mod_AttackPointPerEnemyHP(std::vector<float> rates, std::vector<float> factors)
        : PerCost(std::move(rates)), AmountList(std::move(factors)) {}
    HitInfo Attack(PlayerController&, HitInfo hit) override;
    std::vector<float> PerCost, AmountList;
};
// Multiplies the defence by a factor that depends on the share of health that the unit has left.
struct Mod_DefPointUpPerHP : Modifier {
    Mod_DefPointUpPerHP(std::vector<float> rates, std::vector<float> factors)
        : PerHPList(std::move(rates)), DefUpAmount(std::move(factors)) {}
    int DefAmount(PlayerController& unit, int defence) override;
    std::vector<float> PerHPList, DefUpAmount;
};

// Multiplies the damage of a hit on the unit by DamageMultiply. `Rate` is the chance of this, from 0 to 1.
struct Mod_Defense : Modifier {
    Mod_Defense(Ref<Object> owner, float rate, float factor)
        : Owner(std::move(owner)), Rate(rate), DamageMultiply(factor) {}
    HitInfo OnHit(PlayerController&, HitInfo hit) override;
    Ref<Object> Owner; // gets the message "OnDefense"
    float Rate;
    float DamageMultiply;
};

// Makes only the next hit of the unit critical.
struct Mod_SkillAttackCritical : Modifier {
    HitInfo Attack(PlayerController&, HitInfo hit) override;
    bool bUsed = false;
};

// Has no effect: the constructor of HitInfo checks for the passive skill Hit_NotCritical itself.
struct Mod_HitNotCritical : Modifier {};

} // namespace game
