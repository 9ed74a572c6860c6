#include "client/ui/MakeRoom.h"

#include "client/ui/MessageBox.h"

namespace game {

const char* textOfFull(SLOT_TYPE store) {
    switch (store) {
        case SLOT_TYPE::RUNE: return "Text_SlotInsufficiency_Rune";
        case SLOT_TYPE::GRINDER: return "Text_SlotInsufficiency_Grinder";
        case SLOT_TYPE::ITEM: return "Text_SlotInsufficiency_Item";
        default: return "Text_SlotInsufficiency_Hero";
    }
}

Task<bool> wantsToMakeRoom(SLOT_TYPE full, bool isInReach) {
    if (isInReach) co_return co_await MessageBox::Confirm(textOfFull(full), "Text_SlotSceenMove", "Text_Close");
    co_await MessageBox::Tell(textOfFull(full));
    co_return false;
}

} // namespace game
