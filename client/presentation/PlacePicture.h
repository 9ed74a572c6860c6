#pragma once

#include <memory>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class RenderTexture;
}

namespace game {

// Shows living figures in the TextureWidget of its object, before whatever lies below it. They stand in a place of their own
// with a camera, which exists as long as the widget is shown, far below the scene:
//
//     [Guests] : TextureWidget : PlacePicture place=@places/ArenaGuests
class PlacePicture : public Component {
public:
    Ref<Object> place; // a template with a Camera

    Object* shown() const { return made.get(); } // the copy; null while the widget is hidden

    PlacePicture();
    ~PlacePicture() override;
    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

private:
    std::unique_ptr<RenderTexture> picture;
    Ref<Object> made;
};

} // namespace game
