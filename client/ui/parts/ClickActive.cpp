/*
 * Tests each new press against the collider on its own object, with a ray from the main camera,
 * and restarts activeObject on a hit.
 */
#include "client/ui/parts/ClickActive.h"

#include "client/presentation/UtilScene.h"
#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/motion/Collider.h"

namespace game {

void ClickActive::onFrame() {
    if (!Input::pointerWentDown()) return;
    const Camera* camera = UtilFunctions::GetMainCamera();
    const Collider* collider = object().component<Collider>();
    if (!camera || !collider || !collider->isActive()) return;
    // A miss counts as distance 1000, so it fails the limit of 100 too.
    if (collider->hit(camera->ray(Input::pointer())).value_or(1000) > 100) return;
    with(activeObject, [](Object& object) { object.hide(), object.show(); });
}

REGISTER(ClickActive, Component) { FIELDS(activeObject); }

} // namespace game
