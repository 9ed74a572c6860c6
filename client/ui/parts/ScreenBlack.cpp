/*
 * Hides the "Cinematic" object once; bDisabled then ends the search by name in later frames.
 */
#include "client/ui/parts/ScreenBlack.h"

#include "engine/core/World.h"

namespace game {

void ScreenBlack::onFrame() {
    Object* cinematic = bDisabled ? nullptr : findObject("Cinematic");
    if (!cinematic) return;
    cinematic->hide();
    bDisabled = true;
}

REGISTER(ScreenBlack, Component) {}

} // namespace game
