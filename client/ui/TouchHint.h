#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows a hint when the player touches its widget. For widgets that look like buttons but only show something.
class TouchHint : public Component {
public:
    std::string text; // localisation key

    void OnClick();
};

} // namespace game
