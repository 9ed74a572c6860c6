#include "client/presentation/WholeWidth.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Object.h"
#include "engine/draw/Camera.h"

namespace game {

float WholeWidth::FieldOfView(const Camera& camera, float degrees) {
    constexpr float radian = 180 / std::numbers::pi_v<float>;
    const float narrowness = std::max(16.0f / 9 / camera.aspect(), 1.0f);
    return 2 * std::atan(std::tan(degrees / 2 / radian) * narrowness) * radian;
}

void WholeWidth::onStarted() {
    if (const auto* camera = object().component<Camera>()) onWideScreens = camera->fieldOfView;
}

void WholeWidth::onFrame() {
    if (auto* camera = object().component<Camera>()) camera->fieldOfView = FieldOfView(*camera, onWideScreens);
}

REGISTER(WholeWidth, Component) {}

} // namespace game
