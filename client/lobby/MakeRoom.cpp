#include "client/lobby/MakeRoom.h"

#include "client/ui/MessageBox.h"

namespace game {

Task<bool> wantsToMakeRoom(SLOT_TYPE full) {
    const char* text = full == SLOT_TYPE::RUNE      ? "Text_SlotInsufficiency_Rune"
                       : full == SLOT_TYPE::GRINDER ? "Text_SlotInsufficiency_Grinder"
                       : full == SLOT_TYPE::ITEM    ? "Text_SlotInsufficiency_Item"
                                                    : "Text_SlotInsufficiency_Hero";
    co_return co_await MessageBox::Confirm(text, "Text_SlotSceenMove", "Text_Close");
}

} // namespace game
