#pragma once

#include "client/Game.h"
#include "client/settings/ServerInfo.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

namespace game {

// Begins the panel of a hero screen that grants things to developers. Players never get one.
inline void beginDeveloperPanel(Ref<Object>& panel, Object& screen, const char* name) {
    if (!ServerInfo::Current().DevMode) return;
    if (!panel) panel = &clone(*loadTemplate(name), screen);
    panel->send("Initalize");
}

} // namespace game
