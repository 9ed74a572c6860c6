#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lowers the graphics quality while the machine draws too few frames and raises it again while there are enough, until
// the player chooses a quality. Only what is played counts: neither the title nor loading.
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
    void Change(int level, double perSecond);

    double begin = 0; // of the measurement, in real time
    int frames = 0, slow = 0;
    int smooth = 0; // measurements in a row without slow frames
    int patience = 7; // such measurements before the next higher level is tried
    bool isTrying = false; // that level, until it has lasted as long
    bool isAway = false;
};

} // namespace game
