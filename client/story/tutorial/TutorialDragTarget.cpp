#include "client/story/tutorial/TutorialDragTarget.h"

#include <algorithm>

#include "client/presentation/UtilScene.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"

namespace game {

void TutorialDragTarget::Initialize(Object& source, Object& target) {
    const Vector3 from = source.transform().position();
    Initialize(source,
               &source == &target ? from + Vector3{0.5f, 0, -0.5f}.normalized() * 3 : target.transform().position());
}
void TutorialDragTarget::Initialize(Object& source, Vector3 target) {
    sourcePos = source.transform().position();
    targetPos = target;
    bInitialize = true;
}

void TutorialDragTarget::SetDestroy() {
    with(dragHandPanel, [this](Panel& hand) { hand.object().setParent(object()); });
    object().hide();
    object().destroy();
}

// 0 to 1: the hand appears in the first fifth of its way and is gone in the last one.
static float handAlpha(float t) { return t < 0.2f ? t / 0.2f : t > 0.8f ? 0.0f : 1.0f; }

void TutorialDragTarget::onFrame() {
    if (!bInitialize) return;
    Transform& arrow = transform();
    arrow.setPosition(sourcePos);
    arrow.setRotation(Quaternion::looking(targetPos - sourcePos));
    arrow.setLocalScale({1, 1, distance(sourcePos, targetPos)});

    Object* root = UtilFunctions::GetUIRoot();
    if (!dragHandPanel || !root) return;
    Object& hand = dragHandPanel->object();
    if (hand.parent() != root) {
        hand.show();
        hand.setParent(*root, Place::Local);
        hand.setLayerBelow(root->layer());
        hand.transform().setLocalScale({1, 1, 1});
        hand.transform().setLocalRotation({});
        hand.transform().setLocalPosition({1, 1, 1});
    }
    const Camera* world = UtilFunctions::GetMainCamera();
    const Camera* screen = root->below<Camera>();
    hand.show(world && screen);
    if (!world || !screen) return;
    const auto onScreen = [&](Vector3 place) {
        const Vector3 point = world->worldToScreen(place);
        return screen->screenToWorld({point.x, point.y, 0});
    };
    const float t = DragHandSpeed > 0 ? std::clamp(DragHandT / DragHandSpeed, 0.0f, 1.0f) : 1;
    Vector3 place = mix(onScreen(sourcePos), onScreen(targetPos), t);
    place.z = root->transform().position().z; // on the plane of the screen
    hand.transform().setPosition(place);
    DragHandT += realFrameTime();
    if (DragHandT > 1) DragHandT = 0;
    dragHandPanel->setAlpha(handAlpha(t));
}

REGISTER(TutorialDragTarget, Component) {
    FIELDS(dragHandPanel, DragHandSpeed, dragSource, dragTarget);
    OPERATIONS(SetDestroy);
}

} // namespace game
