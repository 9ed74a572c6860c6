#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class TextureWidget;
}

namespace game {

// A part of a tutorial that consists of pictures. A touch shows the next picture, but does nothing during a picture's
// first second.
class TutorialUI : public Component {
public:
    std::vector<Ref<TextureWidget>> Textures; // one is shown at a time
    int count = 0; // index of the shown picture
    bool bEndTutorial = false;
    bool bSelfDestroy = true; // destroys the object after the last picture

    void Touch();
    void onStarted() override { start(Lock()); }

private:
    TextureWidget* Page() const;
    Task<> Lock();
};

} // namespace game
