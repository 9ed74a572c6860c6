#include "engine/device/WebView.h"

#include "engine/core/World.h"
#include "engine/device/Platform.h"

namespace engine {

void WebView::load(std::string address) {
    address_ = std::move(address);
    opened = false;
    open();
}

void WebView::setVisible(bool on) {
    visible = on;
    open();
}

void WebView::open() {
    if (!visible || opened || address_.empty()) return;
    opened = true;
    bool done = Platform::openAddress(address_);
    World::post(tied([this, done, address = address_] {
        if (auto& heard = done ? onLoaded : onError) heard(address);
    }));
}

REGISTER(WebView, Component) {}

} // namespace engine
