/*
 * Sets the local position of its object from basePos and the shape of the screen.
 */
#include "client/ui/parts/TextureAutoResizer.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"

namespace game {

static Vector2 screen() { return {static_cast<float>(Graphics::width()), static_cast<float>(Graphics::height())}; }

static float aspect(Vector2 size) { return size.x / size.y; }

void TextureAutoResizer::onStarted() {
    // On a 1600 x 800 screen the factor is 2, so (10, 20) becomes (20, 40).
    const Vector2 place = basePos * aspect(screen());
    transform().setLocalPosition({place.x, place.y, 0});
}

REGISTER(TextureAutoResizer, Component) { FIELDS(basePos); }

} // namespace game
