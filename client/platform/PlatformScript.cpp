/*
 * Keeps what the game knows about the device and passes on push messages and web pages. Initialize
 * reads the display and sets up push messages, and the getters then answer from the shared
 * `device` record instead of asking the system again. The battery is read separately by
 * InitializeBatteryInfo. The player's wish for push messages is stored in the preferences, while
 * the token lives in `device` and may arrive later through OnPushRegistered. A single web view is
 * reused until CloseWebView destroys it.
 */
#include "client/platform/PlatformScript.h"

#include <optional>
#include <utility>

#include "client/model/UserDataManager.h"
#include "client/platform/CSAnalyzer.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/device/WebView.h"
#include "engine/draw/Graphics.h"
#include "engine/store/Files.h"
#include "engine/store/Json.h"

namespace game {
namespace {

struct DeviceState {
    DisplaySize display; // the longer side is the width, however the device is held; 0 while unknown
    std::optional<Battery> battery;
    bool initializedPush = false;
    std::string pushToken;
};
DeviceState device;
// The comma expression exists to run addReset during the start of the program; the value itself
// means nothing. After a reset the display is unknown again and SetPushEnable waits for the next
// Initialize.
const bool registeredReset = (World::addReset([] { device = {}; }), true);

// Drops the message while there is no UserDataManager, which can be the case early in the start.
void writeClientLog(const std::string& message, const std::string& reason) {
    if (UserDataManager::Instance) user().WriteLog(message, reason);
}

// A player who has never chosen gets push messages, since the default is 1.
bool wantsPush() { return PlayerPrefsScript::GetInt("PushEnable", 1) == 1; }

void initializePushNotification() {
    device.pushToken.clear();
    // Set even without a push service, so that SetPushEnable can still store the player's wish.
    device.initializedPush = true;
    if (!PlatformScript::pushService) return;
    log::info("[GCM] SenderID: {0}", ServerInfo::Current().PushID);
    // A device that is registered already has its token at once. Otherwise the token stays empty
    // until OnPushRegistered, and registration is requested only if the player wants messages.
    if (PlatformScript::pushService->IsRegistered()) device.pushToken = PlatformScript::pushService->Token();
    else if (wantsPush()) PlatformScript::pushService->Register(ServerInfo::Current().PushID);
}

} // namespace

Task<> PlatformScript::Initialize() {
    CSAnalyzer::Initialize();
    // An unknown display doesn't stop the start; the getters below then use the size of the
    // drawing area.
    if (!InitializeScreenInfo()) log::warning("[Platform] Failed to Initialize screen info");
    initializePushNotification();
    co_await nextFrame();
    co_await nextFrame();
}

// ---- The device ----

bool PlatformScript::InitializeScreenInfo() {
    device.display = Platform::display();
    if (device.display.width <= 0 || device.display.height <= 0) return false;
    // Makes the width the longer side: a display reported as 1080 x 2400 is kept as 2400 x 1080.
    if (device.display.width < device.display.height) {
        log::info("[Platform] Width <-> height");
        std::swap(device.display.width, device.display.height);
        writeClientLog(format("[ResSwap] {0} x {1}", device.display.width, device.display.height), "res");
    }
    return true;
}

int PlatformScript::GetNativeWidth() {
    if (device.display.width > 0) return device.display.width;
    log::info("[PlatformScript] Failed to get native screen width.");
    return Graphics::width();
}
int PlatformScript::GetNativeHeight() {
    if (device.display.height > 0) return device.display.height;
    log::info("[PlatformScript] Failed to get native screen height.");
    return Graphics::height();
}

// Remembers the last known folder in the preferences and falls back to it if the system reports
// none. The result is empty if no folder was ever stored. The preference is written only when the
// path has changed.
std::string PlatformScript::GetPersistentDataPath() {
    const std::string stored = PlayerPrefsScript::GetString("persistentDataPath").value_or("");
    const std::string path = Files::dataFolder();
    if (path.empty()) {
        log::error("[PlatformScript] persistentDataPath is empty! -> {0}", stored);
        return stored;
    }
    if (path != stored) PlayerPrefsScript::SetString("persistentDataPath", path);
    return path;
}

std::string PlatformScript::GetInstallReferrer() { return PlayerPrefsScript::GetString("referrer").value_or(""); }

// Takes a snapshot that doesn't update itself, so call it again before reading fresh values. It
// returns true even without a battery; the readers then give false and 0.
bool PlatformScript::InitializeBatteryInfo() {
    device.battery = Platform::battery();
    return true;
}
bool PlatformScript::IsBatteryCharging() { return device.battery && device.battery->charging; }
float PlatformScript::GetBatteryInfo() { return device.battery ? device.battery->level : 0; }

void PlatformScript::onFocused(bool focused) {
    log::info("OnApplicationFocus {0}x{1} {2}", Graphics::width(), Graphics::height(), focused);
}

// ---- Push messages ----

std::string PlatformScript::PushToken() { return device.pushToken; }

void PlatformScript::SetPushEnable(bool wanted) {
    log::info("[PlatformScript] SetPushEnable {0}", wanted ? "True" : "False");
    // Before Initialize, or if the wish is unchanged, neither the preference nor the service is
    // touched.
    if (!device.initializedPush || wanted == wantsPush()) return;
    PlayerPrefsScript::SetInt("PushEnable", wanted ? 1 : 0);
    // The wish is stored by now, so a missing service loses nothing. The comparison avoids
    // registering or unregistering twice.
    if (!pushService || pushService->IsRegistered() == wanted) return;
    if (wanted) pushService->Register(ServerInfo::Current().PushID);
    else pushService->Unregister();
}

// Completes a registration: from here on PushToken() returns the new ID.
void PlatformScript::OnPushRegistered(const std::string& id) {
    device.pushToken = id;
    log::info("[GCM] Registerted: {0}", id);
    writeClientLog(id, "gcm");
}
void PlatformScript::OnPushUnregistered(const std::string& id) { log::info("[GCM] Unregistered: {0}", id); }
void PlatformScript::OnPushMessage(const OrderedMap<std::string, std::string>& payload) {
    // A payload without a "message" entry, or a device without the service, shows nothing and is
    // just logged.
    if (auto* text = payload.find("message"); text && pushService) pushService->ShowToast(*text);
    log::info("[GCM] Message: {0}", toJson(payload));
}
void PlatformScript::OnPushMessagesDeleted(int count) { log::info("[GCM] DeleteMessages: {0}", count); }
void PlatformScript::OnPushError(const std::string& id) { log::error("[GCM] {0}", id); }

// ---- Web pages ----

static Ref<WebView> webView;

void PlatformScript::OpenWebView(std::string address, int left, int top, int right, int bottom) {
    log::info("[OpenWebView] {0}, {1}x{2}, {3}x{4}", address, left, top, right, bottom);
    // The handlers are attached once, with the new view; later calls load another page into the
    // same view.
    if (!webView) {
        webView = World::make("WebView").add<WebView>();
        webView->onError = [](const std::string& problem) { log::error("CallOnError[{0}]", problem); };
        webView->onLoaded = [](const std::string& page) { log::info("CallOnLoaded[{0}]", page); };
    }
    // Turns the outermost pixels into distances from the edges. With a width of 1280, a right
    // pixel of 1179 leaves 1280 - 1179 - 1 = 100 pixels free; the 1 is there because pixels count
    // from 0.
    webView->margins = {left, top, Graphics::width() - right - 1, Graphics::height() - bottom - 1};
    webView->load(std::move(address));
    webView->setVisible(true);
}

void PlatformScript::CloseWebView() {
    with(webView, [](WebView& view) { view.object().destroy(); });
    // With the reference cleared, the next OpenWebView builds a new view.
    webView = nullptr;
}

REGISTER(PlatformScript, Component) {}

} // namespace game
