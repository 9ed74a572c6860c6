#pragma once

#include "engine/core/Component.h"

namespace engine {

// The position from which sounds are heard, usually on the main camera. Of several, the last one enabled is used.
class SoundListener : public Component {
public:
    void onEnabled() override;
    void onDisabled() override;
};

} // namespace engine
