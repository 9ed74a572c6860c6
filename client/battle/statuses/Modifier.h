#pragma once

#include "client/battle/statuses/HitInfo.h"

namespace game {

class PlayerController;

// Changes values of the units to which it was added. Each function gets the unit and a value, and returns the value to
// use. One modifier can be added to several units, and has to be removed again by whoever added it. Modifiers are
// called in the order in which they were added.
class Modifier {
public:
    virtual ~Modifier() = default;

    virtual float AnimSpeed(PlayerController&, float speed) { return speed; }
    virtual HitInfo OnHit(PlayerController& victim, HitInfo hit) { return hit; }
    virtual HitInfo Attack(PlayerController& attacker, HitInfo hit) { return hit; }
    virtual float RunSpeed(PlayerController&, float speed) { return speed; }
    virtual float AttackSpeed(PlayerController&, float speed) { return speed; }
    virtual int HealAmount(PlayerController&, int amount) { return amount; }
    virtual int DefAmount(PlayerController&, int defence) { return defence; }
    virtual int DotHeal(PlayerController&, int amount) { return amount; } // called once a second
    virtual int AttackPoint(PlayerController&, int attack) { return attack; }
    virtual float CriticalRate(PlayerController&, float rate) { return rate; }
    virtual float PhysResist(PlayerController&, float rate) { return rate; }
    virtual float HitRate(PlayerController&, float rate) { return rate; }
    virtual float RecoveryRate(PlayerController&, float rate) { return rate; }
    virtual int Damage(PlayerController& victim, int damage) { return damage; }

    // A battle never calls these four, so overriding them changes nothing. To change critical damage, change CriDmgRate
    // in the unit's characterInfo, or in OnHit the damage of a hit with bCritical. To charge skills faster, give the
    // unit the status SkillCostUp.
    virtual float ActiveTime(PlayerController&, float seconds) { return seconds; }
    virtual float BackSpeed(PlayerController&, float speed) { return speed; }
    virtual float SpAmount(PlayerController&, float amount) { return amount; }
    virtual int CriticalPoint(PlayerController&, int damage) { return damage; }
};

} // namespace game
