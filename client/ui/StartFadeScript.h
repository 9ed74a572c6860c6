#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class TextureWidget;
}

namespace game {

// Fades out the picture on its object, or fades it in if Reverse is set. The component is enabled while a fade runs, and
// stays enabled after a fade in reverse.
class StartFadeScript : public Component {
public:
    float Speed = 10; // fades per second
    bool Reverse = false;
    float Most = 1; // what a fade in reverse reaches

    float Play(); // returns the length of the fade in seconds
    bool CompleteFadeOut() const; // the picture covers everything behind it
    bool CompleteFadeIn() const;

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    Ref<TextureWidget> texture;
    double StartTime = 0;
    float from = 1; // where the present fade has begun
};

} // namespace game
