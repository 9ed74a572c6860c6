#pragma once

#include "client/Hook.h"
#include "client/ui/BackBtnComponent.h"

namespace game {

// In the lobby's town the back key asks whether to quit, unless a panel is open.
class BackBtnComponent_Lobby : public BackBtnComponent {
public:
    // Whether the lobby shows the town. Set by the lobby.
    static inline Hook<bool()> ShowsTown{[] { return true; }};
    void onFrame() override;
};

} // namespace game
