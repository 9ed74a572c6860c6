/*
 * Counts basic attacks and shows the count as a turning ring of lights. Initialize clones the
 * lights hidden, AddCount shows one more and spaces them out again, onFrame turns them, and Reset
 * ends them.
 */
#include "client/battle/units/PassiveStack.h"

#include <algorithm>

#include "client/presentation/ParticleTerminator.h"
#include "engine/core/World.h"

namespace game {

void PassiveStack::Initialize() {
    curCount = 0;
    // Without a template only the count works. Lights from an earlier call are kept, not cloned
    // twice.
    if (!stackEffect || !effects.empty()) return;
    for (int i = 0; i < stackCount; i++) {
        Object& light = clone(*stackEffect, object());
        light.hide();
        effects.emplace_back(light.component<ParticleTerminator>());
    }
}

void PassiveStack::AddCount() {
    // The count stops at stackCount.
    curCount = std::min(stackCount, curCount + 1);
    const int shown = std::min(curCount, static_cast<int>(effects.size()));
    for (int i = 0; i < shown; i++) {
        auto& light = effects[static_cast<size_t>(i)];
        if (!light || !stackEffect) continue;
        light->object().show();
        light->Play();
        auto& source = stackEffect->transform();
        light->transform().setPosition(transform().position() + source.localPosition());
        // Spreads the lights evenly: three stand at 0, 120 and 240 degrees. curCount is at least 1
        // inside this loop, so the division is valid.
        const int angle = i * (360 / curCount);
        light->transform().setRotation(source.localRotation() * Quaternion::euler(0, static_cast<float>(angle), 0));
    }
}

void PassiveStack::Reset() {
    curCount = 0;
    for (auto& light : effects)
        if (light) light->PlzDestroy();
}

void PassiveStack::onFrame() {
    const int shown = std::min(curCount, static_cast<int>(effects.size()));
    // A Speed of 1 makes one full turn per second.
    for (int i = 0; i < shown; i++)
        if (auto& light = effects[static_cast<size_t>(i)])
            light->transform().turn(Vector3::up(), Speed * 360 * frameTime());
}

REGISTER(PassiveStack, Component) { FIELDS(stackCount, passiveType, stackEffect, effect, projectile, Speed); }

} // namespace game
