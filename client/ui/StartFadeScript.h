#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class TextureWidget;
}

namespace game {

// Fades the picture on its object away, or back in reverse. A fade runs while this is enabled; one in reverse keeps the
// picture, and stays enabled.
class StartFadeScript : public Component {
public:
    float Speed = 10; // fades in a second
    bool Reverse = false;

    float Play(); // answers how many seconds it takes
    bool CompleteFadeOut() const; // nothing behind the picture can be seen
    bool CompleteFadeIn() const;

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    Ref<TextureWidget> texture;
    float StartTime = 0;
};

} // namespace game
