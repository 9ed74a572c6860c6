#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows that the panel behind a button is not there yet. The lobby answers a touch with a word about it.
class FeatureTile : public Component {
public:
    std::string panel; // empty: always there
    Ref<Object> lock;

    bool IsThere() const;
    void onStarted() override;
};

} // namespace game
