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
    void OnOpen(); // once more: a browser opens no page that the player has not asked for
    void onStarted() override;
};

} // namespace game
