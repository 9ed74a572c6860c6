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

static float glide(float from, float to, float pace) { // pace: the share of the way in a second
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

// The field of view changes, as the place is meant to be seen from where its camera stands.
void FreeView::Fit(Camera& view, float freeWidth) {
    if (view.fieldOfView != narrowed) wide = view.fieldOfView; // others set it in each frame
    view.fieldOfView = wide;
    float wantedZoom = 1, wantedLift = 0;
    std::optional<Box> figures;
    if (subject)
        for (const SkinRenderer* figure : subject->allBelow<SkinRenderer>())
            figures = figure->bounds().with(figures.value_or(figure->bounds()));
    if (figures) {
        const Box box = figures->with(subject->transform().position()); // they may jump
        const Vector3 middle = box.centre();
        const auto seen = [&](float x, float y) { return view.worldToViewport({x, y, middle.z}); };
        const float bottom = seen(middle.x, box.low.y).y, top = seen(middle.x, box.high.y).y;
        const float breadth = std::abs(seen(box.high.x, middle.y).x - seen(box.low.x, middle.y).x);
        const Rect place = Touches::screenRect(*frame);
        const auto height = static_cast<float>(Graphics::height());
        constexpr float least = 0.6f, most = 1.3f; // else the place would end, or blur
        wantedZoom = std::clamp(std::min(place.height / height / (top - bottom), freeWidth / breadth), least, most);
        wantedLift = 2 * place.centre().y / height - 1 - (top + bottom - 1) * wantedZoom;
    }
    constexpr float pace = 2; // slower than their gestures
    zoom = glide(zoom, wantedZoom, pace);
    lift = glide(lift, wantedLift, pace);
    constexpr float radian = 180 / std::numbers::pi_v<float>;
    view.fieldOfView = narrowed = 2 * std::atan(std::tan(wide / 2 / radian) / zoom) * radian;
}

void FreeView::Release() {
    if (moved) moved->shift = {};
    if (moved && frame && moved->fieldOfView == narrowed) moved->fieldOfView = wide;
    moved = nullptr;
    zoom = 1;
    lift = wide = narrowed = 0;
}

void FreeView::onDisabled() { Release(); }

REGISTER(FreeView, Component) { FIELDS(left, right, camera, subject, frame); }

} // namespace game
