#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Adds copies of templates as children, at the start or when it is told to.
class ActiveInstantiate final : public Component {
public:
    bool bWaitForMessage = false;
    std::vector<Ref<Object>> objects;

    void SetStart();

    void onStarted() override;
};

} // namespace game
