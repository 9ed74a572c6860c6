/*
 * Moves a camera sideways by dragging and zooms it by pinch or wheel. The input only sets
 * movePerFrame and zoomPerFrame; Move and PicnhZoom apply them in each frame, so motion can run on
 * after the input ends. The zoom comes before Move, which derives its bounds from the camera's
 * size.
 */
#include "client/lobby/DragScroll.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/Touches.h"

namespace game {

constexpr float dragBegins = 10; // pixels
// How far the view may pass the left and right limits during a drag with springMode.
constexpr float looseBounds = 0.5f;

void DragScroll::onStarted() {
    myCam = object().component<Camera>();
    lastMousePosition = Input::pointer();
}

// ---- Dragging ----

static std::vector<Touch> fingers() {
    std::vector<Touch> all;
    for (const Touch& touch : Input::touches())
        if (touch.finger != Touch::Mouse) all.push_back(touch);
    return all;
}
static const Touch* firstOf(const std::vector<Touch>& fingers) {
    const auto first = std::ranges::find(fingers, 0, &Touch::finger);
    return first == fingers.end() ? nullptr : &*first;
}
Vector2 DragScroll::getMousePosition() {
    const auto down = fingers();
    const Touch* first = firstOf(down);
    return first ? first->position : Input::pointer();
}
bool DragScroll::getMouseButton() {
    const auto down = fingers();
    // If fingers are down but the one numbered 0 is not, this counts as released, so lifting the
    // first of two fingers ends the drag.
    return down.empty() ? Input::pointerIsDown() : firstOf(down) != nullptr;
}

static float cameraWidth(const Camera& camera) { // in pixels
    // At least 1, because the callers divide by it.
    return std::max(1.0f, static_cast<float>(Graphics::width()) * (camera.right - camera.left));
}

void DragScroll::DragMove() {
    const Vector2 pointer = getMousePosition();
    if (!getMouseButton()) {
        bDragMode = false;
        return;
    }
    // The first frame of a press only notes where it began.
    if (!bDragMode) {
        Dragged = bRealDragMode = false;
        bDragMode = true;
        lastMousePosition = DragStartMousePosition = pointer;
        return;
    }
    if (!bRealDragMode && (pointer - DragStartMousePosition).length() <= dragBegins) return;
    bRealDragMode = true;
    const float half = myCam->aspect() * myCam->orthographicSize, x = transform().localPosition().x;
    // Turns pixels into world units: with a half width of 10 and 1000 pixels, 50 pixels give 10 *
    // 50 / 1000 * 2 = 1.
    float moved = half * (pointer.x - lastMousePosition.x) / cameraWidth(*myCam) * 2;
    Dragged |= pointer != lastMousePosition;
    lastMousePosition = pointer;
    if (springMode && (x < limited_Left + half || x > limited_Right - half)) moved *= 0.3f;
    // Negative, since the camera must move against the pointer for the scene to follow it.
    movePerFrame = -moved * dragMoveSpeed;
}

// ---- Zoom ----

void DragScroll::UpdatePinchMove() {
    const auto touches = fingers();
    if (touches.size() >= 2) {
        const float distance = (touches[0].position - touches[1].position).length();
        // In the first frame of a pinch lastDistance is still that of an earlier one, so the
        // distance is only stored.
        if (bPinchZoom && std::abs(lastDistance - distance) > 1)
            zoomPerFrame = myCam->orthographicSize * (lastDistance - distance) / cameraWidth(*myCam) * 2;
        bPinchZoom = true;
        lastDistance = distance;
    } else {
        bPinchZoom = false;
    }
    if (Input::wheel() != 0) zoomPerFrame = Input::wheel() * wheelZoom;
}

void DragScroll::PicnhZoom() {
    myCam->orthographicSize = std::clamp(myCam->orthographicSize + zoomPerFrame, minCameraSize, maxCameraSize);
    if (!bPinchZoom) zoomPerFrame *= zoomSliding;
}

// ---- The camera ----

void DragScroll::onFrame() {
    if (!myCam) return;
    const Object* below = Touches::hovered();
    // Over other widgets the input is ignored, but Move still runs and lets the camera slide on.
    if (!below || below->name().find("UI Root") != std::string::npos) {
        UpdatePinchMove();
        // Ending the drag makes the finger that stays down start a new one, without a jump.
        if (bPinchZoom) bDragMode = false;
        else DragMove();
        PicnhZoom();
    }
    Move();
    lastMousePosition = getMousePosition();
}

void DragScroll::Move() {
    const float halfWidth = myCam->aspect() * myCam->orthographicSize, halfHeight = myCam->orthographicSize;
    Vector3 to = transform().localPosition();
    to.x += movePerFrame;
    movePerFrame *= moveSliding;

    const bool springs = springMode && bDragMode;
    const float loose = springs ? looseBounds : 0;
    Vector3 inside = to;
    // The limits hold for the edges of the view: with limits of -20 and 20 and a half width of 5,
    // the centre stays between -15 and 15, or -15.5 and 15.5 while `loose` is 0.5.
    inside.x = std::min(std::max(to.x, limited_Left - loose + halfWidth), limited_Right + loose - halfWidth);
    inside.y = std::max(std::min(to.y, limited_Up - halfHeight), limited_Down + halfHeight);
    if (springs) return transform().setLocalPosition(inside);
    if (to.x < limited_Left - looseBounds + halfWidth || to.x > limited_Right + looseBounds - halfWidth)
        movePerFrame = 0;
    // Goes a tenth of the way back per frame: a camera 1 unit outside is at 0.9 next, then at
    // 0.81.
    transform().setLocalPosition(to + (inside - to) * 0.1f);
}

REGISTER(DragScroll, Component) {
    FIELDS(moveSliding, dragMoveSpeed, springMode, limited_Left, limited_Up, limited_Right, limited_Down, maxCameraSize,
           minCameraSize, zoomSliding, wheelZoom);
}

} // namespace game
