#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class Camera;
class TextureWidget;
} // namespace engine

namespace game {

// The first scene: one logo after the other, each before its own colour, then the title.
class SplashScript : public Component {
public:
    std::vector<Ref<TextureWidget>> Images;
    std::vector<Color> BGColors; // one for each
    float BGFADE_TIME = 0.2f, FADEIN_TIME = 0.2f, STAY_TIME = 0.5f, FADEOUT_TIME = 0.2f; // seconds

    void onStarted() override;

private:
    Task<> Show();
};

} // namespace game
