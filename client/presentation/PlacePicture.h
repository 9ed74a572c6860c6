#pragma once

#include <memory>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class RenderTexture;
}

namespace game {

// Shows moving characters in the TextureWidget of its object. The characters stand in a copy of the template `place`,
// which exists only while the widget is shown. An example from a screen:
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
