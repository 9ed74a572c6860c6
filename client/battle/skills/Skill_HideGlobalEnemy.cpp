#include "client/battle/skills/Skill_HideGlobalEnemy.h"

#include "client/battle/Battle.h"
#include "client/battle/PlayerController.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/core/Object.h"

namespace game {

Vector3 Skill_HideGlobalEnemy::DrawOffset(float size) const {
    Vector3 offset = randomRotation(gameRandom()) * Vector3::one() * (size / 2);
    offset.y = 0;
    return offset.normalized() * RingAt(offset.length());
}

float Skill_HideGlobalEnemy::RingAt(float length) const {
    return Radius > 0 ? static_cast<float>(roundToInt(length / Radius)) * Radius : length;
}

Vector3 Skill_HideGlobalEnemy::DrawPlace() const {
    const Battle* director = battle();
    return director ? DrawOffset(director->GroundSize) : Vector3();
}

void Skill_HideGlobalEnemy::OnSkillAttack(int impact) {
    Skill_Strikes::OnSkillAttack(impact);
    if (!inSkillAction) return;
    AttackInfo info = MakeSeries(impact);
    for (int i = 0; i < GlobalSpawnCount; i++) {
        info.Position = DrawPlace();
        SetAttackInfo(info);
        info.StartTime += GlobalSpawnDelay;
        info.EffectTime += GlobalSpawnDelay;
    }
}

Routine Skill_HideGlobalEnemy::SkillAction() {
    inSkillAction = true;
    co_await PlayReady(AnimName_Ready);
    if (Hides() && inSkillAction) owner->OnInvisible(100);
    if (!AnimName.empty()) co_await BeginAction();
    co_await WaitForIdle();
    if (GlobalWait)
        while (!AttackInfos.empty()) co_await nextFrame();
    FadeTo(AnimName_End);
    if (!AnimName.empty() || !AnimName_End.empty()) co_await owner->WaitForAnimState("Idle");
    owner->UnInvisible();
    co_await EndAction();
}

void Skill_HideGlobalEnemy::OnSkillCancel() {
    Skill_Strikes::OnSkillCancel();
    owner->UnInvisible();
}

REGISTER(Skill_HideGlobalEnemy, Skill_Strikes) { FIELDS(AnimName_Ready, GlobalSpawnCount, GlobalSpawnDelay); }

} // namespace game
