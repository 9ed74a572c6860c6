#pragma once

#include "client/Game.h"
#include "client/Hook.h"

namespace game {

// Lets the back key press the button on its object. If there are several such buttons, only one reacts: the one enabled
// last among those that a touch would reach. After a press the button ignores the key for a second, since its panel
// needs time to close. If the press has opened another panel, the button reacts again as soon as that panel closes.
class BackBtnComponent : public Component {
public:
    static int BackBtnsCount();
    // Whether the lobby is fading to another view. The fade covers all buttons, so the back key must not press them.
    static inline Hook<bool()> isCovered{[] { return false; }};

    void BtnSoundPlay();
    void Again() { pausesUntil = 0; }

    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

protected:
    bool HearsBackKey() const; // whether the back key went down in this frame, and no box, fade or tutorial blocks it

private:
    double pausesUntil = 0; // real time until which the button ignores the back key
};

} // namespace game
