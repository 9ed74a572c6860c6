#include "client/ui/BackBtnComponent_Lobby.h"

#include "client/ui/QuitQuestion.h"

namespace game {

void BackBtnComponent_Lobby::onFrame() {
    if (BackBtnsCount() == 1 && HearsBackKey() && ShowsTown()) QuitQuestion::Ask();
}

REGISTER(BackBtnComponent_Lobby, BackBtnComponent) {}

} // namespace game
