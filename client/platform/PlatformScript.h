#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"

namespace game {

// Gives access to the device: its screen, battery, push messages and web pages.
class PlatformScript : public Component {
public:
    static inline std::string AccountName; // account of the device's owner; empty on machines without such accounts

    static Task<> Initialize();
    static bool InitializeScreenInfo(); // returns whether the size of the display is known
    static int GetNativeWidth();        // pixels of the display's longer side
    static int GetNativeHeight();
    static std::string GetPersistentDataPath(); // where downloaded content and the mail box are stored
    static std::string GetInstallReferrer();    // the advertisement that led the player to the game; mostly empty

    static bool InitializeBatteryInfo(); // reads the state of the battery for the next two functions
    static bool IsBatteryCharging();
    static float GetBatteryInfo(); // 0 to 1

    // ---- Push messages, which arrive while the game is closed ----

    // The service of this device that receives push messages. pushService is null on machines without one: then
    // PushToken() stays empty.
    struct PushService {
        virtual ~PushService() = default;
        virtual bool IsRegistered() = 0;
        virtual std::string Token() = 0;
        virtual void Register(const std::string& senderId) = 0; // OnPushRegistered gets the answer
        virtual void Unregister() = 0;
        virtual void ShowToast(const std::string& text) = 0;
    };
    static inline PushService* pushService = nullptr;

    static std::string PushToken();
    static void SetPushEnable(bool wanted); // does nothing before Initialize

    // Called by the push service.
    static void OnPushRegistered(const std::string& id);
    static void OnPushUnregistered(const std::string& id);
    static void OnPushMessage(const OrderedMap<std::string, std::string>& payload);
    static void OnPushMessagesDeleted(int count);
    static void OnPushError(const std::string& id);

    // ---- Web pages inside the game ----

    // Opens a page over a part of the screen: left, top, right and bottom are its outermost pixels. Replaces a page
    // that is open already.
    static void OpenWebView(std::string address, int left, int top, int right, int bottom);
    static void CloseWebView();

    void onFocused(bool focused) override;
};

} // namespace game
