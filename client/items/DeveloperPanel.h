#pragma once

#include "client/Game.h"
#include "client/settings/ServerInfo.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

namespace game {

// Opens a panel with cheats on a screen, if the server settings have DevMode. `name` is the panel's template. `panel`
// is null before the first call, and then keeps the panel for later calls.
inline void beginDeveloperPanel(Ref<Object>& panel, Object& screen, const char* name) {
    if (!ServerInfo::Current().DevMode) return;
    if (!panel) panel = &clone(*loadTemplate(name), screen);
    panel->send("Initalize");
}

} // namespace game
