#pragma once

#include <functional>
#include <string>

#include "client/Hook.h"

namespace game {

// The publisher's accounts. The player logs in on the screens of the publisher's portal, and the game server asks for
// the signature that comes back.
class OrvanePlatform {
public:
    // Calls of the portal's program by name, such as "Login"; the answer comes later to one of the operations below.
    // Machines without a portal have none: the player then starts by hand, with an account of the device.
    static inline std::function<void(const std::string& call)> wrapper;

    static inline bool bLoginProcessing = false;
    static inline bool bLoginSuccess = false;
    static inline std::string userId; // who has logged in there
    static inline std::string userSign; // by which the game server knows that it is true

    static inline Hook<std::string()> officialPage; // the address of the help page, without a portal

    static void Initialize();
    static void Login();
    static void ShowFloatView();
    static void CloseFloatView();
    // Pages of the portal, or those of the settings.
    static void GoFunPage(); // terms
    static void GoBahamutPage(); // notices
    static void GoOfficialPage(); // help
    static void GoServicePage(); // community

    // ---- The portal answers ----

    static void OnLogin(
        const std::string& answer); // four texts with "[@;]" between: the second is the user, the last the signature
    static void OnLoginJson(const std::string& answer); // "" when it failed
    static void OnLoginBack(); // the player went back
    static void OnResumed(); // an answer that does not come is asked for again
};

} // namespace game
