#include "client/battle/Skill_Chase.h"

#include <utility>

#include "client/battle/StatusRules.h"
#include "client/battle/UnitWords.h"
#include "client/battle/Units.h"
#include "engine/widgets/Localization.h"

namespace game {

void Skill_Chase::ApplyDamage(PlayerController& unit, Object* impact) {
    hasStruckEnemy |= unit.object().tag() == owner->EnemyTag();
    Skill_GlobalEnemy::ApplyDamage(unit, impact);
}

Vector3 Skill_Chase::Fullest() const {
    const PlayerController* best = nullptr;
    int most = 0;
    eachUnit(owner->EnemyTag(), [&](const PlayerController& one) {
        if (one.IsDead() || one.IsInvisible() || isSummonHero(one)) return;
        int count = 0;
        eachUnit(owner->EnemyTag(), [&](const PlayerController& other) {
            count += !other.IsDead() && distance(other.LandPosition(), one.LandPosition()) <= Radius;
        });
        if (count > most) {
            most = count;
            best = &one;
        }
    });
    return best ? best->LandPosition() : owner->LandPosition();
}

Routine Skill_Chase::SkillAction() {
    inSkillAction = true;
    hasStruckEnemy = false;
    for (int i = 0; i < Places; i++) {
        AttackInfo series = MakeSeries(0);
        series.EffectTime += Pause * static_cast<float>(i);
        series.StartTime += Pause * static_cast<float>(i);
        Skill_Strikes::SetAttackInfo(series);
    }
    co_await PlayStrikes(AnimName_End);
    co_await EndAction();
}

void Skill_Chase::onPhysicsStep() {
    const bool wasBusy = !AttackInfos.empty();
    for (AttackInfo& info : AttackInfos)
        if (!info.isMarked && info.EffectTime <= battleTime()) {
            info.Position = Fullest();
            if (inSkillAction) FadeTo(AnimName);
        }
    Skill_GlobalEnemy::onPhysicsStep();
    if (!wasBusy || !AttackInfos.empty() || hasStruckEnemy || !owner || owner->IsDead()) return;
    const int immunity = std::exchange(owner->ImmuneFlags, 0); // nothing protects him from himself
    owner->ActiveStatus(owner, EffectType::Stun, 1, DazedTime, 0, certain, true, false);
    owner->ImmuneFlags = immunity;
    UnitWords::say(*owner, localized(WordsMissed));
}

REGISTER(Skill_Chase, Skill_GlobalEnemy) { FIELDS(Places, Pause, DazedTime, WordsMissed); }

} // namespace game
