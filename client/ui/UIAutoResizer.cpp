/*
 * Shrinks the listed objects once, at the start, if the screen is narrower in proportion than
 * minimumAspect.
 */
#include "client/ui/UIAutoResizer.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"

namespace game {

static Vector2 screen() { return {static_cast<float>(Graphics::width()), static_cast<float>(Graphics::height())}; }

static float aspect(Vector2 size) { return size.x / size.y; }

void UIAutoResizer::onStarted() {
    // A screen of 900 by 600 gives 1.5 / 1.667 = 0.9, so the objects shrink to nine tenths.
    const float ratio = aspect(screen()) / aspect(minimumAspect);
    if (ratio >= 1) return;
    for (auto& each : resizeAnchor)
        with(each, [&](Object& anchor) {
            anchor.transform().setLocalScale(anchor.transform().localScale() * ratio);
            anchor.broadcast("OnSizeChange");
        });
}

REGISTER(UIAutoResizer, Component) { FIELDS(resizeAnchor, minimumAspect); }

} // namespace game
