#pragma once

#include "client/battle/statuses/Modifier.h"
#include "client/battle/units/PassiveStack.h"

// Modifiers that belong to a passive skill. They read its numbers at each use.
namespace game {

class ParticleTerminator;
class PassiveScript;

struct PassiveModifier : Modifier {
    explicit PassiveModifier(PassiveScript& owner) : Owner(owner) {}
    Ref<PassiveScript> Owner;
};

// Some attacks knock down or throw.
struct Mod_AttackAddStatus : PassiveModifier {
    using PassiveModifier::PassiveModifier;
    HitInfo Attack(PlayerController& unit, HitInfo hit) override;
};

// A hit on the unit brings the status to it and the attacker, or to a whole side.
struct Mod_HitAddStatus : PassiveModifier {
    using PassiveModifier::PassiveModifier;
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
};
struct Mod_HitAddStatusAll : PassiveModifier {
    using PassiveModifier::PassiveModifier;
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
};

// Once, when a hit would bring the health below a share.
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

// A deadly hit makes the unit vanish instead.
struct Mod_CloakingWhenEmergency : Modifier {
    Mod_CloakingWhenEmergency(float duration, float coolTime) : duration(duration), coolTime(coolTime) {}
    HitInfo OnHit(PlayerController& unit, HitInfo hit) override;
    float duration, coolTime;
    float lastTime = 0;
};

// Each attack adds a charge, and the one after the last charge is stronger.
struct Mod_StackCountDamage : PassiveModifier {
    Mod_StackCountDamage(PassiveScript& owner, PassiveStack& stack);
    HitInfo Attack(PlayerController& unit, HitInfo hit) override;
    virtual void Spread(PlayerController& unit, const HitInfo& hit) {} // to others than the victim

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
