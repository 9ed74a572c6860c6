#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class CameraController;

// Lets the animations of an effect shake the battle camera, slow the fight down and show the burst of a counter-attack.
class Effect_CameraEffect final : public Component {
public:
    void OnShake(const std::string& text); // "strength,seconds"
    void OnSlomo(const std::string& text); // "seconds,time scale": EffectController::OnSlomo has the reverse order
    void CounterAttackEffect();

    void onStarted() override;

private:
    Ref<CameraController> cameraController;
    Ref<ParticleSystem> counterAttackEffect;
};

} // namespace game
