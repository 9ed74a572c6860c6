#pragma once

#include "client/emulation/Beginning.h"

namespace game {

// While this exists, accounts are those of new players. Declare it before whatever logs in:
//
//     struct FirstSteps : NewAccount, RealScreen {};    // or a member before an Emulation or a Journey
struct NewAccount {
    NewAccount() { Beginning::startsNew = true; }
    ~NewAccount() { Beginning::startsNew = false; }
    NewAccount(const NewAccount&) = delete;
};

} // namespace game
