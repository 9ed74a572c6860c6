#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// What the game asks of the device beyond what the engine knows of every machine.
class PlatformScript {
public:
    static inline std::string AccountName; // of the device's owner; nothing sets it on machines without one

    static void Initialize();
    static int GetNativeWidth(); // of the display, the longer side
    static int GetNativeHeight();
    static std::string GetInstallReferrer(); // who led the player here; mostly empty

    // ---- Messages that arrive while the game is closed ----

    // Who takes them on this device. None on machines without such a service: the token stays empty.
    struct PushService {
        virtual ~PushService() = default;
        virtual bool IsRegistered() = 0;
        virtual std::string Token() = 0;
        virtual void Register(const std::string& senderId) = 0;
        virtual void Unregister() = 0;
    };
    static inline PushService* pushService = nullptr;
    static std::string PushToken();
    static void SetPushEnable(bool wanted); // the player's choice, kept

    // ---- Pages inside the game ----

    static void OpenWebView(std::string address, int left, int top, int right, int bottom); // edges in screen pixels
    static void CloseWebView();
};

} // namespace game
