#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class TextureWidget;
}

namespace game {

// Fades a cover over the game, for example a black picture: makes the cover transparent or, if Reverse is set, opaque.
// The component disables itself as soon as the cover is transparent.
class StartFadeScript : public Component {
public:
    float Speed = 10; // a fade takes 1 / Speed seconds
    bool Reverse = false;
    float Most = 1; // opacity of the cover after a fade with Reverse

    float Play(); // returns the length of the fade in seconds
    bool CompleteFadeOut() const; // whether the cover is opaque: the game has faded out
    bool CompleteFadeIn() const; // whether the cover is transparent: the game has faded in

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    Ref<TextureWidget> texture;
    double StartTime = 0;
    float from = 1; // opacity when the current fade began
};

} // namespace game
