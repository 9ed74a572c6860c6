#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sends a message when its object is shown, hidden or started, or when Do is called.
class UIFunction : public Component {
public:
    MEMBER_ENUM(Method, None, Enabled, Disabled, Started)

    Method type = Method::None;
    Ref<Object> target;
    std::string functionName;

    void Do();
    void onEnabled() override;
    void onDisabled() override;
    void onStarted() override;
};

} // namespace game
