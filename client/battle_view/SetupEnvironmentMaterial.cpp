#include "client/battle_view/SetupEnvironmentMaterial.h"

#include "client/battle_view/EffectController.h"
#include "client/presentation/EnvironmentScript.h"
#include "engine/core/World.h"

namespace game {

void SetupEnvironmentMaterial::SetEvnironmentScript(EnvironmentScript* script) { pastScript = script; }

void SetupEnvironmentMaterial::onStarted() {
    if (pastScript) {
        if (auto* effects = object().component<EffectController>()) effects->SetEnvironment(pastScript.get());
    } else {
        Object* place = findObject("Environment");
        if (auto* script = place ? place->exactComponent<EnvironmentScript>() : nullptr)
            script->SetEnvironmentToGameObject(&object());
    }
    object().send("UpdateEnvironment");
    remove();
}

[[maybe_unused]] static const bool lightsNewUnits =
    UnitEffects::SetupEnvironmentMaterial.always([](Object& unit) { unit.add<SetupEnvironmentMaterial>(); });

REGISTER(SetupEnvironmentMaterial, Component) {
    FIELDS(pastScript);
    OPERATIONS(SetEvnironmentScript);
}

} // namespace game
