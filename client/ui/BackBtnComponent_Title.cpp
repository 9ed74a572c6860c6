#include "client/ui/BackBtnComponent_Title.h"

#include "client/ui/QuitQuestion.h"

namespace game {

void BackBtnComponent_Title::onFrame() {
    if (HearsBackKey()) QuitQuestion::Ask();
}

REGISTER(BackBtnComponent_Title, BackBtnComponent) {}

} // namespace game
