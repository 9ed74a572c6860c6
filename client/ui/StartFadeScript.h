#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class TextureWidget;
}

namespace game {

// Fades out the picture on its object, or fades it in if Reverse is set. After fading out, the component disables
// itself; after fading in, it stays enabled.
class StartFadeScript : public Component {
public:
    float Speed = 10; // a fade takes 1 / Speed seconds
    bool Reverse = false;
    float Most = 1; // opacity at the end of fading in

    float Play(); // returns the length of the fade in seconds
    bool CompleteFadeOut() const; // whether the picture is opaque, so that everything behind it has faded out
    bool CompleteFadeIn() const; // whether the picture is invisible

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    Ref<TextureWidget> texture;
    double StartTime = 0;
    float from = 1; // opacity when the current fade began
};

} // namespace game
