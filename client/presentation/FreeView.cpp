#include "client/presentation/FreeView.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Widget.h"

namespace game {

static float glide(float from, float to, float pace) { // pace: rate per second at which the difference shrinks
    return from + (to - from) * std::min(realFrameTime() * pace, 1.0f);
}

void FreeView::onLateFrame() {
    Camera* const now = camera ? camera.get() : Camera::main();
    const bool isNew = moved.get() != now;
    if (isNew) Release();
    moved = now;
    const auto width = static_cast<float>(Graphics::width());
    if (!now || width <= 0) return;
    const float from = left && left->isActive() ? Touches::screenRect(*left).right() : 0;
    const float to = right && right->isActive() ? Touches::screenRect(*right).x : width;
    now->shift = {};
    if (frame) Fit(*now, (to - from) / width);
    const float usual = subject ? 2 * now->worldToViewport(subject->transform().position()).x - 1 : 0;
    const float wanted = (from + to) / width - 1 - usual;
    shift = isNew ? wanted : glide(shift, wanted, 12);
    now->shift = {shift, lift};
}

// Returns the box that the subject's characters cover in the picture, with coordinates from 0 to 1. Returns nothing if
// there are no characters.
static std::optional<Box> figuresIn(const Camera& view, const Object& subject) {
    std::optional<Box> all;
    for (const SkinRenderer* figure : subject.allBelow<SkinRenderer>()) {
        const Box body = figure->bounds();
        const Vector3 middle = body.centre();
        const float ground = std::min(body.low.y, subject.transform().position().y); // stays the same during jumps
        for (const Vector3 end : {Vector3{body.low.x, ground, middle.z}, Vector3{body.high.x, body.high.y, middle.z}}) {
            Vector3 seen = view.worldToViewport(end);
            all = all ? all->with(seen) : Box{seen, seen};
        }
    }
    return all;
}

// Zooms until the characters fit into the frame. This changes the field of view and not the camera's position, since
// the scenery is built to be seen from that position.
void FreeView::Fit(Camera& view, float freeWidth) {
    if (view.fieldOfView != zoomedField) usualField = view.fieldOfView; // other code has set a new field of view
    view.fieldOfView = usualField;
    float wantedZoom = 1, wantedLift = 0;
    if (const auto figures = subject ? figuresIn(view, *subject) : std::nullopt) {
        const float bottom = figures->low.y, top = figures->high.y, breadth = figures->size().x;
        const Rect place = Touches::screenRect(*frame);
        const auto height = static_cast<float>(Graphics::height());
        // Zooming out more would show the edges of the scenery, and zooming in more would look blurred.
        constexpr float least = 0.6f, most = 1.3f;
        wantedZoom = std::clamp(std::min(place.height / height / (top - bottom), freeWidth / breadth), least, most);
        // Puts the feet on the lower edge of `frame`.
        wantedLift = 2 * place.y / height - 1 - (2 * bottom - 1) * wantedZoom;
    }
    constexpr float pace = 2; // slow, so that the characters' movements hardly change the zoom
    zoom = glide(zoom, wantedZoom, pace);
    lift = glide(lift, wantedLift, pace);
    constexpr float radian = 180 / std::numbers::pi_v<float>;
    view.fieldOfView = zoomedField = 2 * std::atan(std::tan(usualField / 2 / radian) / zoom) * radian;
}

void FreeView::Release() {
    if (moved) moved->shift = {};
    if (moved && frame && moved->fieldOfView == zoomedField) moved->fieldOfView = usualField;
    moved = nullptr;
    zoom = 1;
    lift = usualField = zoomedField = 0;
}

void FreeView::onDisabled() { Release(); }

REGISTER(FreeView, Component) { FIELDS(left, right, camera, subject, frame); }

} // namespace game
