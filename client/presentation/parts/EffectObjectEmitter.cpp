/*
 * Emits effects from a fixed pool of copies. onEnabled fills the pool and restarts the clock;
 * onFrame hides copies whose time is over and calls Emit as often as the rate demands. Emit takes
 * a hidden copy, places it with Offset and shows it, so being active is what marks a copy as in
 * use.
 */
#include "client/presentation/parts/EffectObjectEmitter.h"

#include <cmath>
#include <numbers>

#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace game {

void EffectObjectEmitter::onEnabled() {
    // Counting from the present size means that enabling again creates only the copies still
    // lacking.
    for (int i = static_cast<int>(objs.size()); i < maxCount && effectObject; i++)
        objs.push_back({clone(*effectObject, object())});
    emittedTime = startTime = gameTime();
    rateNow = random.range(rate - rateRandomRange, rate + rateRandomRange);
    for (auto& copy : objs)
        if (copy.object) copy.object->show();
}

void EffectObjectEmitter::onDisabled() {
    for (auto& copy : objs)
        if (copy.object) copy.object->hide();
}

Vector3 EffectObjectEmitter::Offset() {
    if (shape == SHAPE::Box) {
        // A size of 2 gives values from -1 to 1, centred on the template's position.
        auto within = [this](float size) { return random.range(-size / 2, size / 2); };
        return {within(shapeSize), within(shapeHeight), within(shapeDepth)};
    }
    if (shape != SHAPE::Cylinder) return {};
    const float angle = random.range(0.0f, std::numbers::pi_v<float>);
    // The vector has length 1.41 at any angle, so the points lie on a half circle of 1.41 times
    // shapeSize, beginning at (1, -1) for angle 0.
    return Vector3{std::cos(angle) + std::sin(angle), std::sin(angle) - std::cos(angle), 0} * shapeSize;
}

bool EffectObjectEmitter::Emit() {
    for (auto& copy : objs) {
        if (!copy.object || copy.object->isActive()) continue;
        copy.shownAt = gameTime();
        copy.object->transform().setRotation(effectObject->transform().rotation() * transform().rotation());
        copy.object->transform().setPosition(effectObject->transform().position() + Offset());
        copy.object->show();
        return true;
    }
    return false;
}

void EffectObjectEmitter::onFrame() {
    const double now = gameTime(), begin = startTime + startDelay;
    if (now < begin || !effectObject) return;
    if (now > begin + emitterDuration) {
        if (isAutomaticDisable) object().hide();
        return;
    }
    // Done before emitting, so a copy that expires now can be shown again in the same frame.
    for (auto& copy : objs)
        if (copy.object && copy.object->isActive() && now - copy.shownAt > effectDuration) copy.object->hide();
    // A rate of 0 or less emits nothing and must not reach the division.
    if (rateNow <= 0) return;
    const float interval = 1 / rateNow, passed = now - emittedTime;
    if (passed <= interval) return;
    bool hasEmitted = false;
    // At a rate of 4 the interval is 0.25, so 0.6 seconds call for 2 copies.
    for (int i = static_cast<int>(passed / interval); i > 0; i--) hasEmitted |= Emit();
    // With no free copy, emittedTime stays as it was and the next frame tries again.
    if (!hasEmitted) return;
    emittedTime = now + std::fmod(passed, interval);
    rateNow = random.range(rate, rate + rateRandomRange);
}

REGISTER(EffectObjectEmitter, Component) {
    FIELDS(emitterDuration, startDelay, shape, shapeSize, shapeHeight, shapeDepth, rate, rateRandomRange, maxCount,
           effectObject, effectDuration, isAutomaticDisable);
}

} // namespace game
