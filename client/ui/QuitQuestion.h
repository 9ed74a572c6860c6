#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace game {

// Asks the player before the game ends: when he closes the window, and at the back key where there is nothing to close.
class QuitQuestion : public Service {
public:
    // Returns false if it is asked already, or if there is no screen yet to ask on.
    static bool Ask();
    static bool IsOpen();

private:
    Task<> Wait();
};

} // namespace game
