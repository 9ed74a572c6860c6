#include "client/battle_view/Effect_CameraEffect.h"

#include "client/battle/Battle.h"
#include "client/battle_view/CameraController.h"
#include "client/presentation/UtilScene.h"
#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

void Effect_CameraEffect::onStarted() {
    const Camera* camera = UtilFunctions::GetMainCamera();
    if (!camera) return;
    cameraController = camera->object().component<CameraController>();
    const Object* burst = UtilFunctions::FindChild(&camera->object(), "CounterAttackEffect", false);
    if (burst) counterAttackEffect = burst->component<ParticleSystem>();
}

void Effect_CameraEffect::OnShake(const std::string& text) {
    if (const auto pair = readPair(text); pair && cameraController)
        cameraController->SetShakeIntensity(pair->x, pair->y);
}

void Effect_CameraEffect::OnSlomo(const std::string& text) {
    if (const auto pair = readPair(text); pair && Battle::Current())
        Battle::Current()->SetSlomo(pair->y, pair->x, true);
}

void Effect_CameraEffect::CounterAttackEffect() {
    if (counterAttackEffect) counterAttackEffect->play();
}

REGISTER(Effect_CameraEffect, Component) { OPERATIONS(OnShake, OnSlomo, CounterAttackEffect); }

} // namespace game
