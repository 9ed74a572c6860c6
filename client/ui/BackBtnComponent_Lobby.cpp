#include "client/ui/BackBtnComponent_Lobby.h"

namespace game {

void BackBtnComponent_Lobby::onFrame() {
    if (BackBtnsCount() == 1 && HearsBackKey() && ShowsTown()) AskToQuit();
}

REGISTER(BackBtnComponent_Lobby, BackBtnComponent) {}

} // namespace game
