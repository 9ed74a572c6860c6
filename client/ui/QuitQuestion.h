#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

namespace game {

// Asks the player whether to quit, when he closes the window or presses the back key where there is nothing to close.
class QuitQuestion : public Service {
public:
    // Opens the question. Returns false if it is open already, or if the user interface does not exist yet.
    static bool Ask();
    static bool IsOpen();

private:
    Task<> Wait();
};

} // namespace game
