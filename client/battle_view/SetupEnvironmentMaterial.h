#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class EnvironmentScript;

// Applies the scene's light and colours to a new model.
class SetupEnvironmentMaterial final : public Component {
public:
    Ref<EnvironmentScript> pastScript; // where the colours come from; null: the scene's EnvironmentScript

    void SetEvnironmentScript(EnvironmentScript* script);

    void onStarted() override;
};

} // namespace game
