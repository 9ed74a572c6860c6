/*
 * Derives the object's local position once from its original coordinates and the screen's size.
 */
#include "client/ui/parts/BaseAutoPosition.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"

namespace game {

static Vector2 screen() { return {static_cast<float>(Graphics::width()), static_cast<float>(Graphics::height())}; }

static float aspect(Vector2 size) { return size.x / size.y; }

void BaseAutoPosition::onStarted() {
    // On a 960x720 screen k is 1.78 - 1.33 = 0.44, which puts the object 1.44 times as far from
    // its parent's origin.
    const float k = aspect(baseAspect) - aspect(screen());
    const Vector2 more = bResize ? Vector2{k, k} : Vector2{screen().x / baseAspect.x, screen().y / baseAspect.y};
    transform().setLocalPosition({oriPosX * (1 + more.x), oriPosY * (1 + more.y), 0});
}

REGISTER(BaseAutoPosition, Component) { FIELDS(baseAspect, oriPosX, oriPosY, bResize); }

} // namespace game
