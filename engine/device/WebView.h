#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"

namespace engine {

// A web page over a part of the screen. On a desktop the page opens in the player's browser instead, so its scripts
// cannot call the game.
class WebView : public Component {
public:
    std::function<void(const std::string& address)> onLoaded;
    std::function<void(const std::string& problem)> onError;

    struct Margins {
        int left = 0, top = 0, right = 0, bottom = 0;
    };
    Margins margins; // in screen pixels

    void load(std::string address);
    void setVisible(bool on); // hidden by default
    const std::string& address() const { return address_; }
    bool isVisible() const { return visible; }

private:
    void open();

    std::string address_;
    bool visible = false;
    bool opened = false;
};

} // namespace engine
