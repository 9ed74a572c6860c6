#include "client/battle/dangers/WaitingLine.h"

#include <algorithm>
#include <utility>

#include "client/battle/Units.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/StatusRules.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Localization.h"

namespace game {

// Lets a hero who has left the waiting line say that he is free again.
static void tellFree(const Ref<PlayerController>& unit) {
    if (unit && !unit->IsDead()) UnitWords::praise(*unit, localized("Text_Battle_Free"));
}

void WaitingLine::Update(const PlayerController& owner) {
    const auto held = heldBy(owner);
    std::erase_if(line, [&](auto& one) {
        const bool isFree = std::ranges::find(held, one.unit) == held.end();
        if (isFree) tellFree(one.unit);
        return isFree;
    });
    for (auto& unit : held)
        if (std::ranges::find(line, unit, &Waiting::unit) == line.end()) line.push_back({unit});
}

// Called when the owner has let all heroes go, or has died. The heroes are angry that they have waited for nothing, and
// strike harder for a while.
void WaitingLine::OnLetGo() {
    for (auto& [unit, walks] : std::exchange(line, {}))
        if (unit && !unit->IsDead()) unit->ActiveStatus(unit, EffectType::AttackPointUp, Anger, AngerTime);
}

void WaitingLine::onPhysicsStep() {
    const auto* owner = unitOf(&object());
    if (!owner) return;
    if (owner->IsDead()) {
        if (!line.empty()) tellFree(line.front().unit);
        return OnLetGo();
    }
    const bool isNew = line.empty();
    Update(*owner);
    if (line.empty()) return;
    const Vector3 front = owner->LandPosition();
    // The line forms to the left or right of the unit, on the side where the first hero stands.
    if (isNew) lineDirection = {line.front().unit->LandPosition().x < front.x ? -1.0f : 1.0f, 0, 0};
    float far = First;
    for (auto& one : line) {
        Walk(one, front + lineDirection * far, front);
        far += Space;
    }
}

void WaitingLine::Walk(Waiting& one, Vector3 to, Vector3 front) const {
    // A hero walks until he is `near` metres from his place in the line. He walks again when he is more than `late`
    // metres away.
    constexpr float near = 0.05f, late = 0.4f;
    PlayerController& unit = *one.unit;
    if (unit.StateName() != "Occupied") return; // something else moves the hero, for example a fall
    const Vector3 left = to - unit.LandPosition();
    const bool walks = left.length() > (one.walks ? near : late);
    if (walks != one.walks && unit.animator) {
        if (walks) unit.animator->crossFade("Run", 0.2f);
        else unit.animator->crossFade("Look", 0.2f);
    }
    one.walks = walks;
    const Vector3 ahead = walks ? left : front - unit.LandPosition();
    if (ahead.length() > near)
        unit.transform().setRotation(slerp(unit.transform().rotation(), Quaternion::looking(ahead), 0.2f));
    if (walks) unit.LimitMove(unit.LandPosition() + left.normalized() * std::min(left.length(), Speed * stepLength()));
}

REGISTER(WaitingLine, Component) {
    FIELDS(First, Space, Speed, Anger, AngerTime);
    OPERATIONS(OnLetGo);
}

} // namespace game
