/*
 * Turns pointer input into messages for the objects that a ray from its own camera hits. A press
 * stores the collider in hitCollider; the release takes it out again, sends OnPress false, and
 * adds OnClick if the pointer is still on the same collider.
 */
#include "client/ui/parts/ClickTrigger.h"

#include <utility>

#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/motion/Collider.h"
#include "engine/widgets/Touches.h"

namespace game {

static Collider* under(const Camera& camera) {
    const auto hits = castRay(camera.ray(Input::pointer()));
    return hits.empty() ? nullptr : hits.front().collider;
}

Ref<Collider> ClickTrigger::Hit() const {
    const Camera* camera = object().component<Camera>();
    return camera ? under(*camera) : nullptr;
}

void ClickTrigger::onFrame() {
    const Object* hovered = Touches::hovered();
    // A widget under the pointer blocks presses and clicks, unless its name contains "UI Root".
    const bool free = !hovered || hovered->name().find("UI Root") != std::string::npos;
    if (free && Input::pointerWentDown()) {
        hitCollider = Hit();
        with(hitCollider, [](Collider& hit) { hit.object().send("OnPress", true); });
    }
    if (!Input::pointerWentUp()) return;
    // The object that was pressed also gets the release if the pointer has left it.
    const Ref<Collider> pressed = std::exchange(hitCollider, nullptr);
    with(pressed, [](Collider& hit) { hit.object().send("OnPress", false); });
    // Without the test of `pressed`, a press and release over nothing would compare null with null
    // and count as a click.
    if (free && pressed && Hit() == pressed) pressed->object().send("OnClick");
}

REGISTER(ClickTrigger, Component) {}

} // namespace game
