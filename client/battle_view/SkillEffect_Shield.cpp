#include "client/battle_view/SkillEffect_Shield.h"

#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace game {

void SkillEffect_Shield::onStarted() {
    if (!ShieldPrefab || shieldCount < 1) return;
    const auto step = static_cast<float>(360 / shieldCount);
    for (int i = 0; i < shieldCount; i++) {
        const Transform& source = ShieldPrefab->transform();
        Object& piece = clone(*ShieldPrefab, transform().position() + source.localPosition(),
                              source.localRotation() * Quaternion::around(Vector3::up(), static_cast<float>(i) * step));
        piece.send("SetTarget", target.get());
        shields.emplace_back(piece);
    }
}

void SkillEffect_Shield::onFrame() {
    for (auto& piece : shields)
        if (piece) piece->transform().turn(Vector3::up(), Speed * 360 * frameTime());
}

void SkillEffect_Shield::SetTarget(Object* unit) {
    target = unit;
    for (auto& piece : shields)
        if (piece) piece->broadcast("SetTarget", unit);
}

void SkillEffect_Shield::SetCount(int count) {
    if (count >= shieldCount) return;
    shieldCount = std::max(count, 0);
    while (shields.size() > static_cast<size_t>(shieldCount)) {
        const Ref<Object> piece = shields.back();
        shields.pop_back();
        if (piece) piece->send("SetDuration", 0.0f);
    }
}

void SkillEffect_Shield::SetDuration(float seconds) {
    cancelCalls("PlzDestroy");
    callLater("PlzDestroy", seconds);
}

void SkillEffect_Shield::PlzDestroy() {
    SetCount(0);
    object().destroy();
}

REGISTER(SkillEffect_Shield, Component) {
    FIELDS(ShieldPrefab, MaxCount, Speed);
    OPERATIONS(SetTarget, SetCount, SetDuration, PlzDestroy);
}

} // namespace game
