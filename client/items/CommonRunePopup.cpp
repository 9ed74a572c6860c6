#include "client/items/CommonRunePopup.h"

#include "client/items/RuneSlot.h"

namespace game {

void CommonRunePopup::Initialize(const Shared<RuneInformation>& rune) {
    runeSlot->Initialize(rune);
    PlayTweens();
}

REGISTER(CommonRunePopup, InfoPopup) {
    FIELDS(runeSlot);
    OPERATIONS(Initialize);
}

} // namespace game
