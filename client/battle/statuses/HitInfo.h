#pragma once

#include "client/battle/statuses/ReportInfo.h"
#include "client/data/Limits.h"
#include "engine/base/Vector.h"
#include "engine/core/Reference.h"

namespace engine {
class Object;
}

namespace game {

class PlayerController;

// Where a hit throws its victim: in a direction seen from the victim (Relative), in a fixed direction on the ground
// (Absolute), or towards or away from HitInfo::TargetPoint (Point_).
ENUM(eForceDirection, Direction_Relative_Back, Direction_Relative_Left, Direction_Relative_Right,
     Direction_Absolute_Back, Direction_Absolute_Left, Direction_Absolute_Right, Point_InSide, Point_OutSide,
     Point_InSide_Axis);

// A hit on its way from the attacker to the victim. Each function on the way gets a copy and returns the changed one.
// Don't add texts or lists, since every message copies the hit.
struct HitInfo {
    MEMBER_ENUM(DamageType, Hit, Crush, FlyDamage); // the victim flinches, is knocked down, or is thrown into the air
    enum eExInfo {
        InvaildReflection = 1,  // cannot be reflected
        CurseDamage = 2,        // a heal that a curse turned into damage
        AddictedPostDamage = 4, // causes the status Addicted, whose strength depends on the damage
        NotCritical = 8
    };

    Ref<PlayerController> Attacker;
    Ref<PlayerController> Victim;
    DamageType Type{};
    int Damage = 0; // first before the victim's defence, then after it; after OnDamage, the health lost
    bool bForceDamageMotion = false;
    float Accuracy = 0; // set by React; 0: the victim has resisted being thrown or pushed
    bool bCritical = false;
    bool bSkill = false;
    bool bStun = false;
    float StunLength = 0; // seconds
    float Power = 0;      // how strongly the victim is pushed back
    bool bUseHitEffect = false;
    bool bNoFreeze = false;
    bool bNoDamageInfo = false;
    bool IgnoreDefPoint = false;
    float IgnoreDefPointAmount = 0; // share of the defence that is ignored
    Ref<Object> Projectile;
    int ExtraParam = 0; // id of the skill component; 0: none; below 0: a link between units has passed the damage on
    Ref<Object> ImpactEffect;
    Vector3 ForcePushPower;
    eForceDirection forceDirection{};
    int exInfo = 0;
    int FixedDamage = 0; // not reduced by defence
    Vector3 TargetPoint;

    HitInfo() = default; // Power stays 0, while the other constructor sets it to 1
    HitInfo(Ref<PlayerController> inAttacker, Ref<PlayerController> inVictim, int inDamage);

    // Returns this amount and the attacker for OnDamage or OnHeal, which change the victim's health by the amount and
    // count it in the statistics.
    HITReportInfo Report(int Value, EffectType skilltype) const;
};

} // namespace game
