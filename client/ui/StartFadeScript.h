#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class TextureWidget;
}

namespace game {

// Fades a widget that covers the game, for example a black picture. By default the widget becomes transparent, and the
// component then disables itself. If Reverse is set, the widget becomes opaque.
class StartFadeScript : public Component {
public:
    float Speed = 10; // a fade takes 1 / Speed seconds
    bool Reverse = false;
    float Most = 1; // final opacity if Reverse is set

    float Play(); // returns the length of the fade in seconds
    bool CompleteFadeOut() const; // whether the widget is opaque and hides the game
    bool CompleteFadeIn() const; // whether the widget is transparent

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    Ref<TextureWidget> texture;
    double StartTime = 0;
    float from = 1; // opacity when the current fade began
};

} // namespace game
