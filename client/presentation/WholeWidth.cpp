/*
 * Widens a camera's view on screens narrower than 16:9. The field of view is computed each frame
 * from the value stored in onStarted, so the widening does not add up; orthographic cameras get a
 * scaled projection in onLateFrame instead.
 */
#include "client/presentation/WholeWidth.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Object.h"
#include "engine/draw/Camera.h"

namespace game {

// A 4:3 camera gives 1.33; a camera wider than 16:9 stays at 1.
float WholeWidth::Narrowness(const Camera& camera) { return std::max(usualAspect / camera.aspect(), 1.0f); }

float WholeWidth::FieldOfView(const Camera& camera, float degrees, float wider) {
    constexpr float radian = 180 / std::numbers::pi_v<float>;
    // The visible width grows with the tangent of half the angle, so the factor applies there: 60
    // degrees become about 75 on a 4:3 screen.
    return 2 * std::atan(std::tan(degrees / 2 / radian) * Narrowness(camera) * wider) * radian;
}

void WholeWidth::onStarted() {
    if (const auto* camera = object().component<Camera>()) onWideScreens = camera->fieldOfView;
}

void WholeWidth::onFrame() {
    if (auto* camera = object().component<Camera>()) camera->fieldOfView = FieldOfView(*camera, onWideScreens, wider);
}

void WholeWidth::onLateFrame() {
    auto* camera = object().component<Camera>();
    if (!camera || !camera->orthographic) return;
    // Without the reset, the division below would act on the matrix already divided in the last
    // frame.
    camera->resetProjection();
    const float more = Narrowness(*camera) * wider;
    if (more <= 1) return;
    Matrix seen = camera->projection();
    seen.at(0, 0) /= more;
    seen.at(1, 1) /= more;
    camera->setProjection(seen);
}

REGISTER(WholeWidth, Component) {}

} // namespace game
