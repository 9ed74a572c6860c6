#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// For a button that opens a panel: shows a lock on the button if the game does not have this panel yet. Touching the
// button then shows a message.
class FeatureTile : public Component {
public:
    std::string panel; // the panel's name. Empty: the button never shows the lock
    Ref<Object> lock;

    bool IsThere() const;
    void onStarted() override;
};

} // namespace game
