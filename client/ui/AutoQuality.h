#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lowers the graphics quality while the machine draws too few frames and raises it again while there are enough, until
// the player chooses a quality. Frames of the title screen and of loading screens are not counted.
class AutoQuality final : public Component {
public:
    // Returns the level that the player has chosen, else the one found by measuring, else the current one.
    static int Level();
    static void Begin(); // applies Level(), and starts measuring if the game has a window

    void onStarted() override { Wait(); }
    void onFrame() override;
    void onSceneLoaded(const std::string&) override { Wait(); }
    void onPaused(bool paused) override { SetAway(paused); }
    void onFocused(bool focused) override { SetAway(!focused); }

private:
    void Wait(); // starts the next measurement with a delay, since the first frames of a scene are slow
    void SetAway(bool away); // true: stops measuring, because a hidden window may get few frames
    void Change(int level, double perSecond);

    double begin = 0; // real time at which the measurement begins
    int frames = 0, slow = 0;
    int smooth = 0; // measurements in a row with hardly any slow frames
    int patience = 7; // smooth measurements in a row after which the next higher level is tried
    bool isTrying = false; // true: the last change raised the level, which may still prove too slow
    bool isAway = false;
};

} // namespace game
