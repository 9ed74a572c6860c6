#include "client/ui/FullScreen.h"

#include "engine/draw/Camera.h"
#include "engine/widgets/UIRoot.h"

namespace game {

static Camera* cameraOf(const Object& screen) {
    if (Camera* camera = screen.above<Camera>()) return camera;
    UIRoot* root = screen.above<UIRoot>();
    return root ? root->object().below<Camera>() : nullptr;
}

void FullScreen::onEnabled() {
    Camera* own = cameraOf(object());
    if (!own) return;
    for (Camera* camera : Camera::all())
        if (camera != own && camera->depth < own->depth && !camera->target) covered.push_back(*camera);
    for (auto& camera : covered) camera->cover();
}

void FullScreen::onDisabled() {
    for (auto& camera : covered) with(camera, [](Camera& behind) { behind.uncover(); });
    covered.clear();
}

REGISTER(FullScreen, Component) {}

} // namespace game
