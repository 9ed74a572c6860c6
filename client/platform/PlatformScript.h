#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"

namespace game {

// What the game asks of the device beyond what the engine knows of every machine.
class PlatformScript : public Component {
public:
    static inline std::string AccountName; // of the device's owner; empty on machines without such accounts

    static Task<> Initialize();
    static bool InitializeScreenInfo(); // reports whether the size of the display is known
    static int GetNativeWidth();        // of the display, the longer side
    static int GetNativeHeight();
    static std::string GetPersistentDataPath(); // where downloaded content and the mail box are stored
    static std::string GetInstallReferrer();    // which advertisement led the player here; mostly empty

    // The state of the battery at the last call of InitializeBatteryInfo.
    static bool InitializeBatteryInfo();
    static bool IsBatteryCharging();
    static float GetBatteryInfo(); // 0 to 1

    // ---- Push messages, which arrive while the game is closed ----

    // The service of this device that receives them. Null on machines without one: the token stays empty.
    struct PushService {
        virtual ~PushService() = default;
        virtual bool IsRegistered() = 0;
        virtual std::string Token() = 0;
        virtual void Register(const std::string& senderId) = 0; // answers by OnPushRegistered
        virtual void Unregister() = 0;
        virtual void ShowToast(const std::string& text) = 0;
    };
    static inline PushService* pushService = nullptr;

    static std::string PushToken();
    static void SetPushEnable(bool wanted); // does nothing before Initialize

    // Called by the service.
    static void OnPushRegistered(const std::string& id);
    static void OnPushUnregistered(const std::string& id);
    static void OnPushMessage(const OrderedMap<std::string, std::string>& payload);
    static void OnPushMessagesDeleted(int count);
    static void OnPushError(const std::string& id);

    // ---- Web pages inside the game ----

    // The edges are the outermost pixels of the page. An open page is replaced.
    static void OpenWebView(std::string address, int left, int top, int right, int bottom);
    static void CloseWebView();

    void onFocused(bool focused) override;
};

} // namespace game
