#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"

namespace engine {

// A web page that opens in the player's browser, not over the game. So its scripts cannot call the game, and the
// margins have no effect.
class WebView : public Component {
public:
    std::function<void(const std::string& address)> onLoaded;
    std::function<void(const std::string& address)> onError;

    struct Margins {
        int left = 0, top = 0, right = 0, bottom = 0;
    };
    Margins margins; // without effect, since the page opens in the browser

    void load(std::string address);
    void setVisible(bool on); // the page opens when it is first visible; hidden by default
    const std::string& address() const { return address_; }
    bool isVisible() const { return visible; }

private:
    void open();

    std::string address_;
    bool visible = false;
    bool opened = false;
};

} // namespace engine
