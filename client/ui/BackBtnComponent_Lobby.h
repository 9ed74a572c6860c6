#pragma once

#include "client/Hook.h"
#include "client/ui/BackBtnComponent.h"

namespace game {

class BackBtnComponent_Lobby : public BackBtnComponent {
public:
    // The lobby answers whether it shows its town and stands still.
    static inline Hook<bool()> ShowsTown{[] { return true; }};
    void onFrame() override;
};

} // namespace game
