#include "client/battle/skills/Skill_Roll.h"

#include <algorithm>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/presentation/RollingMove.h"

namespace game {

Routine Skill_Roll::SkillAction() {
    inSkillAction = true;
    if (target) MarkPath(target->LandPosition());
    co_await PlayStrikes(AnimName_End);
    co_await EndAction();
}

void Skill_Roll::MarkPath(Vector3 aim) {
    const float apart = 1.7f * std::max(Radius, 0.2f); // metres between two marked places
    const Vector3 from = owner->LandPosition();
    const Vector3 way = distance(from, aim) > 0.1f ? (aim - from).normalized() : transform().forward();
    const Vector3 start = from + way * (owner->move_radius() + Radius);
    const float end = battle()->GroundSize;
    struck.clear();
    float length = 0;
    for (; length == 0 || (start + way * length).length() < end; length += apart) {
        AttackInfo series = MakeSeries(0);
        series.Position = start + way * length;
        series.Row = way;
        series.StartTime += length / Speed;
        SetAttackInfo(series);
        if (Object* mark = AttackInfos.back().mark.get()) mark->send("SetDuration", series.StartTime - battleTime());
    }
    if (!Thing) return;
    rolling = clone(*Thing, start, {});
    if (auto* move = rolling->component<RollingMove>())
        move->Begin(start, start + way * length, GlobalWake, length / Speed);
}

void Skill_Roll::ApplyDamage(PlayerController& unit, Object* impact) {
    if (&unit == owner.get() || std::ranges::count(struck, &unit, [](auto& one) { return one.get(); })) return;
    struck.emplace_back(&unit);
    if (unit.object().tag() == owner->EnemyTag()) return Skill_GlobalEnemy::ApplyDamage(unit, impact);
    HitInfo hit = MakeStrikeInfo(unit, impact);
    hit.Attacker = nullptr; // so that the ally doesn't turn against the caster
    unit.object().send("OnHit", hit);
}

// When the caster dies, his strikes end. So the rolling thing breaks, to show that it is harmless.
void Skill_Roll::onPhysicsStep() {
    Skill_GlobalEnemy::onPhysicsStep();
    if (!rolling || !owner || !owner->IsDead()) return;
    if (auto* move = std::exchange(rolling, nullptr)->component<RollingMove>()) move->Break();
}

void Skill_Roll::OnSkillCancel() {
    Skill_GlobalEnemy::OnSkillCancel();
    if (CanBeSpoilt && AttackInfos.empty() && rolling) rolling->destroy();
}

REGISTER(Skill_Roll, Skill_GlobalEnemy) { FIELDS(Speed, Thing); }

} // namespace game
