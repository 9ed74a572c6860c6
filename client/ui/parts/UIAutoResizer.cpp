/*
 * Shrinks the anchors once at the start if the screen is too narrow, then asks them to redraw for
 * three frames and disables itself. Ratio decides both steps.
 */
#include "client/ui/parts/UIAutoResizer.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"

namespace game {

static Vector2 screen() { return {static_cast<float>(Graphics::width()), static_cast<float>(Graphics::height())}; }

static float aspect(Vector2 size) { return size.x / size.y; }

// A 1024 x 768 screen gives 1.333 / 1.667 = 0.8 with the default minimumAspect.
float UIAutoResizer::Ratio() const { return aspect(screen()) / aspect(minimumAspect); }

void UIAutoResizer::onStarted() {
    const float ratio = Ratio();
    if (ratio >= 1) return;
    for (auto& each : resizeAnchor)
        with(each, [&](Object& anchor) {
            // Multiplies the existing scale, so a second run would shrink the anchors again.
            anchor.transform().setLocalScale(anchor.transform().localScale() * ratio);
            anchor.broadcast("OnSizeChange");
        });
}

void UIAutoResizer::onFrame() { // redraws the objects in the first three frames, since some widgets are laid out late
    if (update_count >= 3) return setEnabled(false);
    update_count++;
    if (Ratio() >= 1) return;
    for (auto& each : resizeAnchor) with(each, [](Object& anchor) { anchor.broadcast("Invalidate", true); });
}

REGISTER(UIAutoResizer, Component) { FIELDS(resizeAnchor, minimumAspect); }

} // namespace game
