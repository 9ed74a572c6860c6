#pragma once

#include "client/Hook.h"
#include "engine/core/Task.h"

namespace game {

// Lets the back key press the button on its object. Of several, only the one that was shown last answers.
class BackBtnComponent : public Component {
public:
    static int BackBtnsCount();

    void BtnSoundPlay();
    void Again() { bBackBtnPressed = false; } // it may answer once more without being hidden meanwhile

    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;

protected:
    bool HearsBackKey() const; // now, and nothing stands in the way
    Task<> AskToQuit();

private:
    bool bBackBtnPressed = false;
};

// Where there is nothing left to close, the back key asks whether to quit.
class BackBtnComponent_Title : public BackBtnComponent {
public:
    void onFrame() override;
};
class BackBtnComponent_Lobby : public BackBtnComponent {
public:
    // The lobby answers whether it shows its town and stands still.
    static inline Hook<bool()> ShowsTown{[] { return true; }};
    void onFrame() override;
};

} // namespace game
