#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class EnvironmentScript;

// Gives a model that appears later the colours of its place, and removes itself.
class SetupEnvironmentMaterial final : public Component {
public:
    Ref<EnvironmentScript> pastScript; // instead of that of the scene

    void SetEvnironmentScript(EnvironmentScript* script);

    void onStarted() override;
};

} // namespace game
