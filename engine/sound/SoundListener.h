#pragma once

#include "engine/core/Component.h"

namespace engine {

// Sounds are heard from here instead of from the main camera. Of several, the last one enabled is used.
class SoundListener : public Component {
public:
    void onEnabled() override;
    void onDisabled() override;
};

} // namespace engine
