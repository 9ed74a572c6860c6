#include "client/ui/BackBtnComponent_Title.h"

namespace game {

void BackBtnComponent_Title::onFrame() {
    if (HearsBackKey()) AskToQuit();
}

REGISTER(BackBtnComponent_Title, BackBtnComponent) {}

} // namespace game
