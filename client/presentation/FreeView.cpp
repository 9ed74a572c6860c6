#include "client/presentation/FreeView.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Widget.h"

namespace game {

void FreeView::onLateFrame() {
    Camera* const now = camera ? camera.get() : Camera::main();
    const bool isNew = moved.get() != now;
    if (moved && isNew) moved->shift.x = 0;
    moved = now;
    const auto width = static_cast<float>(Graphics::width());
    if (!now || width <= 0) return;
    const float from = left && left->isActive() ? Touches::screenRect(*left).right() : 0;
    const float to = right && right->isActive() ? Touches::screenRect(*right).x : width;
    now->shift.x = 0;
    const float usual = subject ? 2 * now->worldToViewport(subject->transform().position()).x - 1 : 0;
    const float wanted = (from + to) / width - 1 - usual;
    constexpr float pace = 12; // the share of the way in a second
    shift = isNew ? wanted : shift + (wanted - shift) * std::min(realFrameTime() * pace, 1.0f);
    now->shift.x = shift;
}

void FreeView::onDisabled() {
    if (moved) moved->shift.x = 0;
    moved = nullptr;
}

REGISTER(FreeView, Component) { FIELDS(left, right, camera, subject); }

} // namespace game
