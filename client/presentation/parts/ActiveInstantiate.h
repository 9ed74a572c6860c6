#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Adds copies of templates as children, at the start or, with bWaitForMessage, when SetStart is called.
class ActiveInstantiate final : public Component {
public:
    bool bWaitForMessage = false;
    std::vector<Ref<Object>> objects;

    void SetStart();

    void onStarted() override;
};

} // namespace game
