#include "client/ui/BaseInfoScript.h"

#include <cmath>

#include "client/presentation/UtilScene.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/Widget.h"

namespace game {

// The frame stays within this distance of the middle of the screen, in units of the user interface.
constexpr float halfWidth = 450, halfHeight = 360;

// Puts the frame above the finger, or closer to the middle of the screen if it would not fit there.
void BaseInfoScript::ResetPosition() {
    closesAt = realTime() + AutoCloseTime;
    Object* root = UtilFunctions::GetUIRoot();
    Camera* camera = root ? root->below<Camera>() : nullptr;
    Widget* frame = InfoFrame ? InfoFrame->component<Widget>() : nullptr;
    if (!camera || !frame) return;

    const Vector2 size = frame->extent(), finger = Input::pointer();
    frame->transform().setPosition(camera->screenToWorld({finger.x, finger.y, 0}));
    Vector3 place = frame->transform().localPosition();
    place.y += size.y / 2;
    place.z = 0;
    if (std::abs(place.x) + size.x / 2 >= halfWidth) place.x -= std::copysign(size.x / 2, place.x);
    if (std::abs(place.y) + size.y / 2 >= halfHeight) place.y -= std::copysign(size.y, place.y);
    frame->transform().setLocalPosition(place);
}

void BaseInfoScript::UnCollider() {
    for (Widget* widget : object().allBelow<Widget>(Hidden::Include)) widget->touchable = false;
}

void BaseInfoScript::Close() {
    object().hide();
    object().destroy();
}

void BaseInfoScript::onFrame() {
    if (Input::pointerWentUp() && !unCollider) {
        unCollider = true;
        UnCollider();
    }
    // While the finger stays down, the player is still reading, so the time until the panel closes begins anew.
    if (Input::pointerIsDown() && !Input::pointerWentDown()) closesAt = realTime() + AutoCloseTime;
    if (Input::pointerWentDown() || realTime() >= closesAt) Close();
}

REGISTER(BaseInfoScript, Component) {
    FIELDS(InfoFrame, AutoCloseTime);
    OPERATIONS(Close);
}

} // namespace game
