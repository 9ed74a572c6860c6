/*
 * Gives a widget a live picture of a place. Enabling clones the template far below, creates a
 * texture and points the clone's camera at it. Each frame fits the texture to the screen;
 * disabling destroys the clone and drops the texture.
 */
#include "client/presentation/PlacePicture.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/sound/SoundListener.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

PlacePicture::PlacePicture() = default;
PlacePicture::~PlacePicture() = default;

void PlacePicture::onEnabled() {
    auto* widget = object().component<TextureWidget>();
    if (!place || !widget) return;
    // Several copies can exist at a time. They stand apart, so that no camera sees another copy.
    static int number = 0;
    constexpr float apart = 200, farBelow = -500; // metres
    // Eight places along x, from 0 to 1400 metres; the ninth copy takes the first place again.
    Object& copy = clone(*place, {apart * static_cast<float>(number++ % 8), farBelow, 0});
    copy.show();
    made = copy;
    // Starts at 1 by 1, as onFrame() sets the real size before the widget gets the texture.
    picture = std::make_unique<RenderTexture>("figures", 1, 1);
    onFrame();
    widget->texture = picture.get();
    Camera* camera = copy.below<Camera>();
    if (!camera) return;
    camera->target = picture.get();
    camera->object().need<SoundListener>(); // lets the player hear the characters, too
}

void PlacePicture::onDisabled() {
    if (made) made->destroy();
    made = nullptr;
    picture = nullptr;
}

void PlacePicture::onFrame() {
    const int width = std::max(1, Graphics::width()), height = std::max(1, Graphics::height());
    if (picture && (picture->width() != width || picture->height() != height)) picture->resize(width, height);
}

REGISTER(PlacePicture, Component) { FIELDS(place); }

} // namespace game
