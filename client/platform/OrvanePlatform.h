#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/Hook.h"
#include "engine/core/Component.h"

namespace game {

// The publisher's account portal. The player logs in on the portal's own screens, and the game server checks the
// signature that the portal returns. The portal answers by messages to the object "OrvaneGameObject", which carries
// this component.
class OrvanePlatform : public Component {
public:
    // Calls a function of the portal's library. Null on machines without a portal: the player then gets an account that
    // belongs to the device.
    using Wrapper = std::function<int(const std::string& name, const std::vector<std::string>& texts)>;
    static inline Wrapper wrapper;

    static inline bool bLoginProcessing = false; // true from Login() until the portal has answered
    static inline bool bLoginSuccess = false;
    static inline std::string userId;
    static inline std::string userSign;

    static inline Hook<std::string()> officialPage; // the address of the help page on machines without a portal

    static OrvanePlatform& Instance(); // created at the first call; outlives scenes

    static void Initialize();
    static void Login();
    static void ShowFloatView(); // shows the portal's menu over the game
    static void CloseFloatView();
    static void GoFunPage(); // terms of use
    static void GoBahamutPage(); // notices
    static void GoOfficialPage(); // help
    static void GoServicePage(); // community
    static bool HasPages(); // whether at least one of these pages exists
    static void fbShare();
    static bool canDrawOverlays(); // whether the portal's menu may lie over the game
    static void askDrawOverlaysPermission();

    // ---- Answers of the portal ----

    void OnLogin(const std::string& answer); // texts separated by "[@;]": the 2nd is the user ID, the 4th the signature
    void OnLoginJson(const std::string& answer); // JSON with the user ID; empty after a failed login
    void OnLoginBack(); // the player has left the portal without a login

    void CheckReLogin();
    void onPaused(bool paused) override;

private:
    static void SetUser(std::string id, std::string sign);

    static inline bool bCreatedFloatView = false;
};

} // namespace game
