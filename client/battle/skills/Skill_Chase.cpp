#include "client/battle/skills/Skill_Chase.h"

#include "client/battle/Units.h"

namespace game {

Vector3 Skill_Chase::MostCrowded() const {
    const PlayerController* best = nullptr;
    int most = 0;
    eachUnit(owner->EnemyTag(), [&](const PlayerController& middle) {
        if (middle.IsDead() || middle.IsInvisible() || isSummonHero(middle)) return;
        int count = 0;
        eachUnit(owner->EnemyTag(), [&](const PlayerController& other) {
            count += !other.IsDead() && distance(other.LandPosition(), middle.LandPosition()) <= Radius;
        });
        if (count > most) {
            most = count;
            best = &middle;
        }
    });
    return best ? best->LandPosition() : owner->LandPosition();
}

Routine Skill_Chase::SkillAction() {
    inSkillAction = true;
    constexpr float hasty = 0.67f; // a cornered boss makes shorter pauses, so that two places are marked at once
    const float pause = owner->IsCornered() ? hasty * Pause : Pause;
    for (int i = 0; i < Places; i++) {
        AttackInfo series = MakeSeries(0);
        series.EffectTime += pause * static_cast<float>(i);
        series.StartTime += pause * static_cast<float>(i);
        Skill_Strikes::SetAttackInfo(series);
    }
    co_await PlayStrikes(AnimName_End);
    co_await EndAction();
}

void Skill_Chase::onPhysicsStep() {
    for (AttackInfo& info : AttackInfos)
        if (!info.isMarked && info.EffectTime <= battleTime()) {
            info.Position = MostCrowded();
            if (inSkillAction) FadeTo(AnimName);
        }
    Skill_GlobalEnemy::onPhysicsStep();
}

REGISTER(Skill_Chase, Skill_GlobalEnemy) { FIELDS(Places, Pause); }

} // namespace game
