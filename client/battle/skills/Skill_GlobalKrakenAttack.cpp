#include "client/battle/skills/Skill_GlobalKrakenAttack.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

void Skill_GlobalKrakenAttack::SetAttackPos(Vector3 pos, int impactIndex) {
    AttackInfo info = MakeSeries(impactIndex);
    info.Position = pos;
    info.Forward = Quaternion::euler(0, static_cast<float>(AbsoluteDegree), 0) * Vector3::forward();
    SetAttackInfo(info);
}

// The model lies on its back, so its y axis points along the ground.
static void place(Object& caster, const char* point, const PlayerController& target, Vector3 fix) {
    Object* moved = caster.find(point, Hidden::Skip);
    if (!moved) return;
    const Vector3 to = target.transform().position();
    moved->transform().setLocalPosition({fix.x - to.x, fix.y + to.z, moved->transform().localPosition().z + fix.z});
}

void Skill_GlobalKrakenAttack::Reach() {
    const auto targets = FindTargets();
    transform().setLocalRotation(Quaternion::euler(0, 180, 0));
    if (targets.empty() || targets.size() > 2) return;
    const PlayerController &first = *targets.front(), &second = *targets.back(); // a single target is struck twice
    SetAttackPos(first.LandPosition(), 0);
    SetAttackPos(second.LandPosition(), 0);
    place(object(), "Point001", first, {pointFix1_X, pointFix1_Y, pointFix1_Z});
    place(object(), "Point002", second, {pointFix2_X, pointFix2_Y, pointFix2_Z});
}

void Skill_GlobalKrakenAttack::ResetPos() {
    if (Object* point = object().find("Point001", Hidden::Skip)) point->transform().setLocalPosition(ori_RootTrans1);
    if (Object* point = object().find("Point002", Hidden::Skip)) point->transform().setLocalPosition(ori_RootTrans2);
}

Routine Skill_GlobalKrakenAttack::SkillAction() {
    inSkillAction = true;
    Reach();
    co_await PlayStrikes("");
    co_await EndAction();
}

void Skill_GlobalKrakenAttack::OnSkillCancel() {
    if (inSkillAction) ResetPos();
    Skill_GlobalEnemy::OnSkillCancel();
}

REGISTER(Skill_GlobalKrakenAttack, Skill_GlobalEnemy) {
    FIELDS(ori_RootTrans1, ori_RootTrans2, pointFix1_X, pointFix1_Y, pointFix1_Z, pointFix2_X, pointFix2_Y,
           pointFix2_Z);
}

} // namespace game
