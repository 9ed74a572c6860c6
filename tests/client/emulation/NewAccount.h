#pragma once

#include "client/emulation/Beginning.h"

namespace game {

// While an object of this class exists, a login without a server creates the account of a new player. A test inherits
// this class before the fixture that logs in:
//
//     struct FirstSteps : NewAccount, RealScreen {};
struct NewAccount {
    NewAccount() { Beginning::startsNew = true; }
    ~NewAccount() { Beginning::startsNew = false; }
    NewAccount(const NewAccount&) = delete;
};

} // namespace game
