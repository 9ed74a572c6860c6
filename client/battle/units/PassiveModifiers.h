#pragma once

#include "client/battle/statuses/Modifier.h"
#include "client/battle/units/PassiveStack.h"

// Modifiers that passive skills add to their units.
namespace game {

class ParticleTerminator;
class PassiveScript;

struct PassiveModifier : Modifier {
    explicit PassiveModifier(PassiveScript& owner) : Owner(owner) {}
    Ref<PassiveScript> Owner;
};

// Makes some basic attacks of the unit knock their victim down, or throw it into the air.
struct Mod_AttackAddStatus : PassiveModifier {
    using PassiveModifier::PassiveModifier;
    HitInfo Attack(PlayerController& unit, HitInfo hit) override;
};

// When a hit damages the unit, the passive gives its status to the unit and the attacker, or to a whole side
// (Mod_HitAddStatusAll).
struct Mod_HitAddStatus : PassiveModifier {
    using PassiveModifier::PassiveModifier;
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
};
struct Mod_HitAddStatusAll : PassiveModifier {
    using PassiveModifier::PassiveModifier;
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
};

// When damage would lower the unit's health to the share `Amount` or below, the passive gives its status to the unit
// and the attacker, or to everybody (Mod_BarelyDeathAddStatusAll). This happens only once.
struct Mod_BarelyDeathAddStatus : PassiveModifier {
    using PassiveModifier::PassiveModifier;
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
    int Damage(PlayerController& unit, int damage) override;
    bool bDid = false;
};
struct Mod_BarelyDeathAddStatusAll : PassiveModifier {
    explicit Mod_BarelyDeathAddStatusAll(PassiveScript& owner);
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
    int Damage(PlayerController& unit, int damage) override;
    bool bDid = false;
    int baseHP;
};

// A hit that would kill the unit makes it invisible instead. This works again after `coolTime` seconds.
struct Mod_CloakingWhenEmergency : Modifier {
    Mod_CloakingWhenEmergency(float duration, float coolTime) : duration(duration), coolTime(coolTime) {}
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
    float duration, coolTime;
    float lastTime = 0;
};

// Each basic attack adds a charge, and the attack after the last charge is stronger.
struct Mod_StackCountDamage : PassiveModifier {
    Mod_StackCountDamage(PassiveScript& owner, PassiveStack& stack);
    HitInfo Attack(PlayerController& unit, HitInfo hit) override;
    virtual void Spread(PlayerController& unit, const HitInfo& hit) {} // lets the charged attack reach further units

    Ref<PassiveStack> stackInfo;
    PassiveStack::StackType stackType;
    int stackCount, cur_StackCount;
    Ref<ParticleTerminator> effect;

private:
    void Charge(HitInfo& hit);
};
struct Mod_StackCountDamageAll : Mod_StackCountDamage {
    using Mod_StackCountDamage::Mod_StackCountDamage;
    void Spread(PlayerController& unit, const HitInfo& hit) override;
};

} // namespace game
