/*
 * Shows a fresh copy of place at x = 900 while the full screen is enabled, and destroys that copy
 * afterwards.
 */
#include "client/ui/parts/Backdrop.h"

#include "engine/core/World.h"

namespace game {

void Backdrop::onEnabled() {
    FullScreen::onEnabled();
    if (!place) return;
    shown = clone(*place);
    shown->transform().setPosition({900, 0, 0});
    shown->show();
}

void Backdrop::onDisabled() {
    if (shown) shown->destroy();
    FullScreen::onDisabled();
}

REGISTER(Backdrop, FullScreen) { FIELDS(place); }

} // namespace game
