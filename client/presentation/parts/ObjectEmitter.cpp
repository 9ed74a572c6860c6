/*
 * Keeps a fixed number of slots and fills the empty ones with copies of emitObject at a random
 * rate. onEnabled makes the slots, onFrame works out how many copies are due and calls Emit for
 * each, and onDisabled destroys the copies that are left.
 */
#include "client/presentation/parts/ObjectEmitter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/presentation/Jitter.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace game {

void ObjectEmitter::onEnabled() {
    objs.resize(static_cast<size_t>(std::max(maxCount, 0)));
    rateNow = random.range(rate, rate + rateRandomRange);
    startTime = gameTime();
}

Vector3 ObjectEmitter::ComputePosition() {
    if (shape == SHAPE::Box) return jitter(random, Vector3{shapeSize, shapeHeight, shapeDepth} / 2);
    if (shape != SHAPE::Cylinder) return {};
    const float angle = random.range(0.0f, std::numbers::pi_v<float>);
    return Vector3{std::cos(angle) + std::sin(angle), std::sin(angle) - std::cos(angle), 0} * shapeSize;
}

bool ObjectEmitter::Emit() {
    // A slot is free if it was never filled or its copy has been destroyed.
    const auto free = std::find_if(objs.begin(), objs.end(), [](auto& copy) { return !copy; });
    if (free == objs.end() || !emitObject) return false;
    const Transform& source = emitObject->transform();
    Object& copy = clone(*emitObject, object());
    copy.transform().setRotation(source.rotation() * transform().rotation());
    copy.transform().setLocalPosition(source.position() + ComputePosition());
    *free = copy;
    return true;
}

void ObjectEmitter::onFrame() {
    const double passed = gameTime() - startTime;
    // A rate of 0 or less emits nothing, and the check keeps the division from failing.
    if (rateNow <= 0 || passed <= 1 / rateNow) return;
    const double interval = 1 / rateNow;
    // At 2 copies per second, 1.6 passed seconds make 3 copies due. The loop ends early when no
    // slot is free.
    for (int due = static_cast<int>(passed / interval); due > 0 && Emit(); due--) {}
    startTime = gameTime() + std::fmod(passed, interval);
    rateNow = random.range(rate, rate + rateRandomRange);
}

void ObjectEmitter::onDisabled() {
    for (auto& copy : objs)
        if (copy) copy->destroy();
    objs.clear();
}

REGISTER(ObjectEmitter, Component) {
    FIELDS(shape, shapeSize, shapeHeight, shapeDepth, rate, rateRandomRange, maxCount, emitObject);
}

} // namespace game
