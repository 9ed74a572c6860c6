#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class TextureWidget;
}

namespace game {

// A lesson in pictures. A touch shows the next one, but not within its first second.
class TutorialUI : public Component {
public:
    std::vector<Ref<TextureWidget>> Textures; // one is shown at a time
    int count = 0;                            // the one that is shown
    bool bEndTutorial = false;
    bool bSelfDestroy = true; // after the last picture

    void Touch();
    void onStarted() override { start(Lock()); }

private:
    TextureWidget* Page() const;
    Task<> Lock();
};

} // namespace game
