#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Says something beside its widget when the player touches it: for what looks like a button and only shows something.
class TouchHint : public Component {
public:
    std::string text; // a key

    void OnClick();
};

} // namespace game
