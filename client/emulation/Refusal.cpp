#include "client/emulation/Refusal.h"

#include "client/ui/MessageBox.h"

namespace game {

bool isRefused(const std::string& why) {
    static Running<> box;
    if (!why.empty() && !box.isRunning()) box = MessageBox::Tell(why);
    return !why.empty();
}

} // namespace game
