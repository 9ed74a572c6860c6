#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class EnvironmentScript;

// Gives a model that appears during the fight the colours of its surroundings, then removes itself.
class SetupEnvironmentMaterial final : public Component {
public:
    Ref<EnvironmentScript> pastScript; // null: the scene's own script

    void SetEvnironmentScript(EnvironmentScript* script);

    void onStarted() override;
};

} // namespace game
