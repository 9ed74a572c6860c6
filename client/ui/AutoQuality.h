#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lowers the graphics quality while the machine draws too few frames, until the player chooses a quality.
class AutoQuality final : public Component {
public:
    static int Level(); // that the player has chosen, that was found, or the highest
    static void Begin(); // applies the level and goes on measuring, if there is a window

    void onStarted() override { Wait(); }
    void onFrame() override;
    void onSceneLoaded(const std::string&) override { Wait(); }
    void onPaused(bool paused) override { SetAway(paused); }
    void onFocused(bool focused) override { SetAway(!focused); }

private:
    void Wait(); // the first frames of a scene say nothing
    void SetAway(bool away); // a hidden window may get few frames

    double begin = 0; // of the measurement, in real time
    int frames = 0, slow = 0;
    bool isAway = false;
};

} // namespace game
