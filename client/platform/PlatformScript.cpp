#include "client/platform/PlatformScript.h"

#include <algorithm>

#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/device/WebView.h"
#include "engine/draw/Graphics.h"

namespace game {

int PlatformScript::GetNativeWidth() {
    auto display = Platform::display();
    return display.width > 0 ? std::max(display.width, display.height) : Graphics::width();
}
int PlatformScript::GetNativeHeight() {
    auto display = Platform::display();
    return display.width > 0 ? std::min(display.width, display.height) : Graphics::height();
}

std::string PlatformScript::GetInstallReferrer() {
    return PlayerPrefsScript::GetString("referrer").value_or(std::string());
}

// ---- Push messages ----

static bool wantsPush() { return PlayerPrefsScript::GetInt("PushEnable", 1) == 1; }

void PlatformScript::Initialize() {
    if (pushService && wantsPush() && !pushService->IsRegistered()) pushService->Register(ServerInfo::Current().PushID);
}

std::string PlatformScript::PushToken() { return pushService ? pushService->Token() : std::string(); }

void PlatformScript::SetPushEnable(bool wanted) {
    if (wanted == wantsPush()) return;
    PlayerPrefsScript::SetInt("PushEnable", wanted ? 1 : 0);
    if (!pushService || pushService->IsRegistered() == wanted) return;
    if (wanted) pushService->Register(ServerInfo::Current().PushID);
    else pushService->Unregister();
}

// ---- Pages ----

static Ref<WebView> webView; // one at a time

void PlatformScript::OpenWebView(std::string address, int left, int top, int right, int bottom) {
    log::info("[OpenWebView] {0}, {1}x{2}, {3}x{4}", address, left, top, right, bottom);
    if (!webView) webView = World::make("WebView").add<WebView>();
    webView->onError = [](const std::string& problem) { log::error("CallOnError[{0}]", problem); };
    webView->margins = {left, top, Graphics::width() - right - 1, Graphics::height() - bottom - 1};
    webView->load(std::move(address));
    webView->setVisible(true);
}

void PlatformScript::CloseWebView() {
    with(webView, [](WebView& view) { view.object().destroy(); });
    webView = nullptr;
}

} // namespace game
