/*
 * Shows touch effects from two pools that are filled at the start, so that no touch has to clone
 * an object. onFrame compares the pointer with its state in the last frame: a press takes a drag
 * effect into `current`, which then follows the pointer, and a release ends it and shows an end
 * effect.
 */
#include "client/ui/parts/TouchEffectorPreAlloc.h"

#include "client/presentation/ParticleTerminator.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/UIRoot.h"

namespace game {

static constexpr int PoolSize = 8;

void TouchEffectorPreAlloc::onStarted() {
    auto fill = [&](std::vector<Ref<Object>>& pool, const Ref<Object>& source) {
        // An unset source leaves its pool empty, and ShowFree then finds nothing.
        for (int i = 0; i < PoolSize && source; i++) {
            pool.emplace_back(clone(*source, object()));
            pool.back()->hide();
            // The pool uses the effects again, so they must not destroy themselves.
            if (auto* life = pool.back()->component<ParticleTerminator>()) life->isAutoDestruct = false;
        }
    };
    fill(dragEffectArray, dragEffect);
    fill(endEffectArray, endEffect);
}

void TouchEffectorPreAlloc::onFrame() {
    const bool down = Input::pointerIsDown();
    if (down && !mouseDowned) current = ShowFree(dragEffectArray);
    if (!down && mouseDowned) {
        with(current, [](Object& effect) {
            if (auto* terminator = effect.component<ParticleTerminator>()) terminator->PlzDestroy();
            else effect.hide();
        });
        // Must be cleared before the last step of onFrame, which would move the ended effect and
        // show it again.
        current = nullptr;
        ShowFree(endEffectArray);
    }
    mouseDowned = down;
    with(current, [&](Object& effect) { PlaceAtPointer(effect); });
}

Object* TouchEffectorPreAlloc::ShowFree(const std::vector<Ref<Object>>& effects) {
    // A hidden effect counts as free. If all are still shown, this touch gets no effect.
    for (auto& effect : effects) {
        if (!effect || effect->isShown()) continue;
        PlaceAtPointer(*effect);
        return effect.get();
    }
    return nullptr;
}

void TouchEffectorPreAlloc::PlaceAtPointer(Object& effect) {
    // Maps the pointer to a position relative to the middle: at pixel 1200 of 1600, with a root
    // 800 wide, x is 800 * (0.75 - 0.5) = 200.
    const Vector2 size = UIRoot::sizeFor(object()), at = Input::pointer();
    effect.transform().setLocalPosition({size.x * (at.x / static_cast<float>(Graphics::width()) - 0.5f),
                                         size.y * (at.y / static_cast<float>(Graphics::height()) - 0.5f), 0});
    effect.show();
}

REGISTER(TouchEffectorPreAlloc, Component) { FIELDS(dragEffect, endEffect); }

} // namespace game
