/*
 * Treats a pointer release over its own object as a click, then plays a sound and sends the
 * configured message. OnClickButton can also be called as an operation, which sends the message
 * without the sound.
 */
#include "client/ui/parts/UIButtonClickEvent.h"

#include "client/presentation/UtilScene.h"
#include "client/ui/UISoundManager.h"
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

void UIButtonClickEvent::onFrame() {
    // Only the release is tested, so the press may have begun elsewhere. Releases over a widget
    // are ignored.
    if (!Input::pointerWentUp() || Touches::isOverWidget()) return;
    const Camera* camera = UtilFunctions::GetMainCamera();
    const Collider* hit = camera ? under(*camera) : nullptr;
    // The first collider on the ray must be on this very object; one on a child does not count.
    if (!hit || &hit->object() != &object()) return;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    OnClickButton();
}

void UIButtonClickEvent::OnClickButton() {
    if (!sendMessageTargetObject) return;
    // The receiver gets a string or an object, depending on whether `parameter` is empty.
    if (!parameter.empty()) sendMessageTargetObject->send(messageName, parameter, Receiver::Required);
    else sendMessageTargetObject->send(messageName, linkedObject ? *linkedObject : object(), Receiver::Required);
}

REGISTER(UIButtonClickEvent, Component) {
    FIELDS(sendMessageTargetObject, messageName, parameter, linkedObject);
    OPERATIONS(OnClickButton);
}

} // namespace game
