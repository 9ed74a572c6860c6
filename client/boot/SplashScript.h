#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class TextureWidget;
} // namespace engine

namespace game {

// The first scene. It shows one logo after the other, each on a background colour of its own, then loads the title.
class SplashScript : public Component {
public:
    // Filled by the scene.
    std::vector<Ref<TextureWidget>> Images;
    std::vector<Color> BGColors;         // one for each logo
    Ref<Object> overlay_permission_msgbox; // explains why the publisher's menu must lie over the game
    float BGFADE_TIME = 0.2f, FADEIN_TIME = 0.2f, STAY_TIME = 0.5f, FADEOUT_TIME = 0.2f; // seconds

    void OnMoveOverlayPermission();

    void onStarted() override;

private:
    Task<> Show();
    Task<> WaitForOverlayPermission();
};

} // namespace game
