#pragma once

#include "engine/core/Component.h"

namespace engine {

// Where sounds are heard from: it sits on the main camera. Of several, the one that was shown last counts.
class SoundListener : public Component {
public:
    void onEnabled() override;
    void onDisabled() override;
};

} // namespace engine
