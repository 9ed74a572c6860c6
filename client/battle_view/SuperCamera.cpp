#include "client/battle_view/SuperCamera.h"

#include "client/battle_view/EffectController.h"
#include "client/presentation/TargetTransform.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

void SuperCamera::onEnabled() {
    if (temp_hideObject) temp_hideObject->hide();
    mainCamera = findObject("Main Camera");
    if (mainCamera) mainCamera->hide();
    superCamera = camera ? camera->component<TargetTransform>() : nullptr;
    CameraAnimation(cameraMoveIdx, true);
}

void SuperCamera::onDisabled() {
    if (mainCamera) mainCamera->show();
    if (temp_hideObject) temp_hideObject->show();
}

void SuperCamera::onFrame() {
    if (blackScreen) {
        if (bBlockScreenStartStep == 0 && gameTime() > focusChangeRate - blackScreenPlayTimeA)
            BlackScreenFadeInOutStart();
        BlackScreenFadeInOut();
    }
    CameraAnimation(cameraMoveIdx, false);
}

// ---- Black screen ----

void SuperCamera::BlackScreenFadeInOutStart() {
    blackScreenStartTime = gameTime();
    bBlockScreenStartStep = 1;
}

void SuperCamera::BlackScreenFadeInOut() {
    auto* renderer = blackScreen ? blackScreen->component<MeshRenderer>() : nullptr;
    Material* material = renderer ? renderer->ownMaterial() : nullptr;
    if (!material || bBlockScreenStartStep == 0) return;
    const float passed = gameTime() - blackScreenStartTime;
    float alpha = 0;
    if (bBlockScreenStartStep == 1) {
        alpha = passed > blackScreenPlayTimeA ? 1 : passed / blackScreenPlayTimeA;
        if (passed > blackScreenPlayTimeA) {
            bBlockScreenStartStep = 2;
            blackScreenStartTime = gameTime();
        }
    } else if (passed > blackScreenPlayTimeB) {
        bBlockScreenStartStep = 0;
    } else {
        alpha = 1 - passed / blackScreenPlayTimeB;
    }
    material->setColor(material->color().withAlpha(alpha));
}

// ---- Shots ----

void SuperCamera::BeginShot(int shot, float radius) {
    auto& rig = *superCamera;
    const Quaternion unit = targetObject->transform().rotation();
    rig.isFollowingTarget = true;
    if (auto* lens = camera->component<Camera>()) lens->nearPlane = shot == 3 ? 0.01f : 1;
    focusChangeRate = shot == 0 ? 3 : static_cast<float>(random.range(6, 8));
    if (shot == 0) {
        rotY = random.range(-3.0f, 3.0f);
        rot = unit;
    } else if (shot == 3) {
        rig.distance = -0.75f * radius;
    } else {
        rig.distance = random.range(7.0f, 9.0f) + radius;
        distanceM = random.range(-1.0f, 1.0f);
        rotY = random.range(-15.0f, 15.0f);
        rig.SetView({0, -0.75f, 1});
    }
}

void SuperCamera::CameraAnimation(int shot, bool starting) {
    if (!superCamera) return;
    auto& rig = *superCamera;
    const auto* effects = targetObject ? targetObject->component<EffectController>() : nullptr;
    const auto* capsule = targetObject ? targetObject->component<CapsuleCollider>() : nullptr;
    if (shot < 0 || shot > 3 || !effects || !capsule) return rig.SetTargetPosition({});
    if (starting) BeginShot(shot, capsule->radius);

    Vector3 seen = effects->CenterPosition();
    const Quaternion unit = targetObject->transform().rotation();
    if (shot == 0) {
        rot = mix(rot, unit, 0.1f);
        rig.distance = distance + 1.1f * capsule->radius;
        rig.SetView(rot * Vector3{-0.65f, -0.1f, -1});
        seen.y += height;
    } else if (shot == 3) {
        rig.SetView(unit * Vector3::forward());
        seen.y += effects->Height().y / 2;
    }
    if (shot != 3) {
        rig.RotationY(rotY * frameTime());
        rig.distance += distanceM * frameTime();
    }
    rig.SetTargetPosition(seen);
}

REGISTER(SuperCamera, Component) {
    FIELDS(camera, blackScreen, targetObject, temp_hideObject, distance, height, blackScreenPlayTimeA,
           blackScreenPlayTimeB, cameraMoveIdx);
    OPERATIONS(BlackScreenFadeInOutStart, BlackScreenFadeInOut);
}

} // namespace game
