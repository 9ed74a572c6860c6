/*
 * Lets objects with colliders answer the pointer, by casting a ray from a camera through it.
 * UIButtonClickEvent and ClickActive poll the input for their own object, while ClickTrigger sits
 * on a camera and sends OnPress and OnClick to whatever it hits. ClickScale has no polling of its
 * own: it moves its target when its OnPress is called with false.
 */
#include "client/ui/WorldClicks.h"

#include "client/presentation/UtilScene.h"
#include "client/ui/UISoundManager.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/motion/Collider.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Tweens.h"

namespace game {

static Collider* under(const Camera& camera) {
    const auto hits = castRay(camera.ray(Input::pointer()));
    return hits.empty() ? nullptr : hits.front().collider;
}

void UIButtonClickEvent::onFrame() {
    if (!Input::pointerWentUp() || Touches::isOverWidget()) return;
    const Camera* camera = UtilFunctions::GetMainCamera();
    const Collider* hit = camera ? under(*camera) : nullptr;
    // The first thing hit must be this very object, so one in front of it takes the click.
    if (!hit || &hit->object() != &object()) return;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    OnClickButton();
}

void UIButtonClickEvent::OnClickButton() {
    if (!sendMessageTargetObject) return;
    // The receiver gets either a string or an object, depending on whether parameter is empty.
    if (!parameter.empty()) sendMessageTargetObject->send(messageName, parameter, Receiver::Required);
    else sendMessageTargetObject->send(messageName, linkedObject ? *linkedObject : object(), Receiver::Required);
}

void ClickActive::onFrame() {
    if (!Input::pointerWentDown()) return;
    const Camera* camera = UtilFunctions::GetMainCamera();
    const Collider* collider = object().component<Collider>();
    if (!camera || !collider || !collider->isActive()) return;
    // A miss counts as 1000 and so fails the limit of 100 too. The ray is tested against this
    // collider alone.
    if (collider->hit(camera->ray(Input::pointer())).value_or(1000) > 100) return; // too far away
    with(activeObject, [](Object& object) { object.hide(), object.show(); });
}

Ref<Collider> ClickTrigger::Hit() const {
    const Camera* camera = object().component<Camera>();
    return camera ? under(*camera) : nullptr;
}

void ClickTrigger::onFrame() {
    const Object* hovered = Touches::hovered();
    const bool free = !hovered || hovered->name().find("UI Root") != std::string::npos;
    // The press is handled before the release, so a tap that begins and ends within one frame
    // still sends both.
    if (free && Input::pointerWentDown()) {
        hitCollider = Hit();
        with(hitCollider, [](Collider& hit) { hit.object().send("OnPress", true); });
    }
    if (!Input::pointerWentUp()) return;
    const Ref<Collider> pressed = std::exchange(hitCollider, nullptr); // hears of its release wherever that happens
    with(pressed, [](Collider& hit) { hit.object().send("OnPress", false); });
    // A click needs the release over the same collider as the press. Testing pressed keeps a press
    // and release over nothing from matching as two nulls.
    if (free && pressed && Hit() == pressed) pressed->object().send("OnClick");
}

void ClickScale::onStarted() {
    if (!tweenTarget) tweenTarget = object();
    // The resting place is stored once; every hop and onDisabled() return to it, whatever has
    // moved the target since.
    mPos = tweenTarget->transform().localPosition();
    mStarted = true;
}

void ClickScale::OnPress(bool down) {
    if (down || !mStarted || !isEnabled() || !tweenTarget || isMapDragged()) return;
    // Only one hop runs at a time. Both its ends derive from mPos, so quick repeated clicks do not
    // make the target drift.
    stopTasks();
    start(Hop());
}

Task<> ClickScale::Hop() {
    TweenPosition::begin(*tweenTarget, duration, mPos + pressed);
    // Waits until the way out is done; with 0.2 the whole hop takes 0.4 seconds.
    co_await realSeconds(duration); // tweens run on real time
    TweenPosition::begin(*tweenTarget, duration, mPos);
}

void ClickScale::onDisabled() {
    stopTasks();
    if (!mStarted || !tweenTarget) return;
    // The tween is stopped before the position is reset, or it could go on moving the target
    // afterwards.
    with(Ref(tweenTarget->component<TweenPosition>()), [](TweenPosition& tween) { tween.setEnabled(false); });
    tweenTarget->transform().setLocalPosition(mPos);
}

REGISTER(UIButtonClickEvent, Component) {
    FIELDS(sendMessageTargetObject, messageName, parameter, linkedObject);
    OPERATIONS(OnClickButton);
}
REGISTER(ClickActive, Component) { FIELDS(activeObject); }
REGISTER(ClickTrigger, Component) {}
REGISTER(ClickScale, Component) {
    FIELDS(tweenTarget, pressed, duration);
    OPERATIONS(OnPress);
}

} // namespace game
