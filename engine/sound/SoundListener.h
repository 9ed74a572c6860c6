#pragma once

#include "engine/core/Component.h"

namespace engine {

// Sounds are heard from here instead of from the main camera. If there are several, the one enabled last is used.
class SoundListener : public Component {
public:
    void onEnabled() override;
    void onDisabled() override;
};

} // namespace engine
