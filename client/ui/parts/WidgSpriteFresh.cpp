/*
 * Puts a second sprite beside this object, under the same parent, and derives its scale and alpha
 * from the time since the start. The copy is destroyed when the duration has passed, or earlier if
 * this component is disabled.
 */
#include "client/ui/parts/WidgSpriteFresh.h"

#include <cmath>
#include <limits>

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/widgets/Sprite.h"

namespace game {

static float since(double start) { return gameTime() - start; }

void WidgSpriteFresh::onStarted() {
    const Sprite* sprite = object().component<Sprite>();
    if (!sprite) return;
    startTime = gameTime();
    initalScale = transform().localScale();
    Object& copy = World::make("Fresh", object().parent());
    copy.setLayer(object().layer());
    copy.transform().setLocalPosition(transform().localPosition());
    copy.transform().setLocalRotation(transform().localRotation());
    freshSprite = copy.add<Sprite>();
    freshSprite->atlas = sprite->atlas;
    freshSprite->name = sprite->name;
    freshSprite->width = sprite->width;
    freshSprite->height = sprite->height;
    freshSprite->depth = std::numeric_limits<int>::max();
    freshSprite->touchable = false;
    // Gives the copy its first scale and colour now instead of one frame later.
    onFrame();
}

void WidgSpriteFresh::onFrame() {
    // Also covers an object without a Sprite, for which onStarted made no copy.
    if (!freshSprite) return;
    const float passed = since(startTime);
    if (passed > duration) return freshSprite->object().destroy();
    // With the default values, a is sqrt(0.25) = 0.5 after 0.125 seconds: the copy has grown from
    // 1.5 to 2.25 times the original scale and is half transparent.
    const float a = duration > 0 ? std::pow(passed / duration, accelaration) : 0;
    freshSprite->transform().setLocalScale(initalScale * (freshSize * (1 + a)));
    freshSprite->color = {1, 1, 1, 1 - a};
}

void WidgSpriteFresh::onDisabled() { // freshSprite is on a sibling object, which would stay visible
    with(freshSprite, [](Sprite& copy) { copy.object().destroy(); });
}

REGISTER(WidgSpriteFresh, Component) { FIELDS(duration, freshSize, accelaration); }

} // namespace game
