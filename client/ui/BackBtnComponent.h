#pragma once

#include "client/Game.h"
#include "client/Hook.h"

namespace game {

// Lets the back key press the button on its object. Of several such buttons only one reacts: that enabled last, of those
// that a touch would reach. After a press it pauses for a second, in which its panel closes, or until what it has opened
// is closed.
class BackBtnComponent : public Component {
public:
    static int BackBtnsCount();
    // Set by the lobby: its cover lies over all buttons, so that a touch does not reach them either.
    static inline Hook<bool()> isCovered{[] { return false; }};

    void BtnSoundPlay();
    void Again() { pausesUntil = 0; }

    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

protected:
    bool HearsBackKey() const; // the key went down in this frame, and neither a box nor a tutorial blocks it

private:
    double pausesUntil = 0; // real time
};

} // namespace game
