#include "client/model/PartyScreen.h"

#include "engine/core/World.h"

namespace game {

void PartyScreen::GiveBack() {
    if (Object* screen = findObject(panel)) screen->send("OnCancelEnterStage");
}

} // namespace game
