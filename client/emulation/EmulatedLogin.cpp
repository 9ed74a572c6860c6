#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::Login(std::string userId, bool guestMode, std::string testId,
                                        Callback<bool> responseSuccess) {
    return NotEmulated("Login");
}

} // namespace game
