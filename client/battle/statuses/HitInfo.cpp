/*
 * Builds a hit, settling during construction whether it may be critical, and packs an amount with
 * the attacker's identity into a report.
 */
#include "client/battle/statuses/HitInfo.h"

#include "client/battle/PlayerController.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"

namespace game {

HitInfo::HitInfo(Ref<PlayerController> inAttacker, Ref<PlayerController> inVictim, int inDamage)
    : Attacker(std::move(inAttacker)),
      Victim(std::move(inVictim)),
      Damage(inDamage),
      Power(1),
      bUseHitEffect(true),
      IgnoreDefPointAmount(1) {
    // These returns skip only the critical rule, since the hit is already complete. A boss's hit
    // therefore doesn't get NotCritical here, even if the victim takes no critical hits.
    if (!Attacker || !Victim || !Attacker->characterInfo || Attacker->characterInfo->Job == JOB_TYPE::Boss) return;
    if (Attacker->object().tag() == Victim->object().tag()) return;
    if (Victim->TakesNoCriticalHits()) exInfo |= NotCritical;
}

HITReportInfo HitInfo::Report(int Value, EffectType skilltype) const {
    HITReportInfo report;
    report.value = Value;
    report.SkillEffect = skilltype;
    // Without an attacker, AttakerInfo keeps its defaults: id 0, vnum 0 and both flags false.
    if (Attacker) report.AttakerInfo = Attacker->ReportID();
    return report;
}

RECORD(ReportIDInfo) { FIELDS(id, vnum, Friend, Scenario); }
RECORD(HITReportInfo) { FIELDS(value, fixedDamage, SkillEffect, AttakerInfo); }
RECORD(HitInfo) {
    FIELDS(Attacker, Victim, Type, Damage, bForceDamageMotion, Accuracy, bCritical, bSkill, bStun, StunLength, Power,
           bUseHitEffect, bNoFreeze, bNoDamageInfo, IgnoreDefPoint, IgnoreDefPointAmount, Projectile, ExtraParam,
           ImpactEffect, ForcePushPower, forceDirection, exInfo, FixedDamage, TargetPoint);
}

} // namespace game
