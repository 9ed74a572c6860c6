#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "engine/core/Component.h"

namespace game {

// The publisher's account portal. The player logs in on the portal's own screens. The game server checks the signature
// that comes back. The portal answers by messages to the object "OrvaneGameObject", which carries this component.
class OrvanePlatform : public Component {
public:
    // Calls a function of the portal's program. Null on machines without a portal: the player then starts by hand, with
    // an account of the device.
    using Wrapper = std::function<int(const std::string& name, const std::vector<std::string>& texts)>;
    static inline Wrapper wrapper;

    static inline bool bLoginProcessing = false; // the portal has not answered yet
    static inline bool bLoginSuccess = false;
    static inline std::string userId;
    static inline std::string userSign;

    static inline Hook<std::string()> officialPage; // the address of the help page on machines without a portal

    static OrvanePlatform& Instance(); // outlives scenes

    static void Initialize();
    static void Login();
    static void ShowFloatView(); // the portal's menu over the game
    static void CloseFloatView();
    // These open pages of the portal, or those of the server settings on machines without a portal.
    static void GoFunPage(); // terms
    static void GoBahamutPage(); // notices
    static void GoOfficialPage(); // help
    static void GoServicePage(); // community
    static bool HasPages(); // any of them
    static void fbShare();
    static bool canDrawOverlays(); // whether the portal's menu may lie over the game
    static void askDrawOverlaysPermission();

    // ---- Answers of the portal ----

    void OnLogin(const std::string& answer); // four texts with "[@;]" between them: 1 is the user, 3 the signature
    void OnLoginJson(const std::string& answer); // empty if the login has failed
    void OnLoginBack(); // the player has left the portal without a login

    void CheckReLogin();
    void onPaused(bool paused) override;

private:
    static void SetUser(std::string id, std::string sign);

    static inline bool bCreatedFloatView = false;
};

} // namespace game
