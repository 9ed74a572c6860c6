#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The window around a web page. Its template has a texture widget "ViewRect", which the page covers, and a label
// "TitleLabel".
class WebViewScript : public Component {
public:
    std::string URL;
    std::string Subject;

    void OnClose();
    void OnOpen(); // opens the page: at the start, and again when the player presses the window's button
    void onStarted() override;
};

} // namespace game
