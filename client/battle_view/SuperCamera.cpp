#include "client/battle_view/SuperCamera.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "client/battle_view/EffectController.h"
#include "client/places/PlaceGround.h"
#include "client/presentation/TargetTransform.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"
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
        if (bBlockScreenStartStep == 0 && gameTimeExact() > focusChangeRate - blackScreenPlayTimeA)
            BlackScreenFadeInOutStart();
        BlackScreenFadeInOut();
    }
    CameraAnimation(cameraMoveIdx, false);
}

// ---- Black screen ----

void SuperCamera::BlackScreenFadeInOutStart() {
    blackScreenStartTime = gameTimeExact();
    bBlockScreenStartStep = 1;
}

void SuperCamera::BlackScreenFadeInOut() {
    auto* renderer = blackScreen ? blackScreen->component<MeshRenderer>() : nullptr;
    Material* material = renderer ? renderer->ownMaterial() : nullptr;
    if (!material || bBlockScreenStartStep == 0) return;
    const float passed = gameTimeExact() - blackScreenStartTime;
    float alpha = 0;
    if (bBlockScreenStartStep == 1) {
        alpha = passed > blackScreenPlayTimeA ? 1 : passed / blackScreenPlayTimeA;
        if (passed > blackScreenPlayTimeA) {
            bBlockScreenStartStep = 2;
            blackScreenStartTime = gameTimeExact();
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
        side = 1;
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

// Points of a figure around its middle, as somebody sees it who looks along the view.
static std::vector<Vector3> pointsOf(Vector3 middle, Vector3 view, float wide, float high) {
    const Vector3 across = cross(Vector3::up(), view).normalized() * (0.35f * wide),
                  up = Vector3::up() * (0.35f * high);
    std::vector<Vector3> points{middle, middle + across, middle - across};
    for (const float share : {0.6f, 0.8f, 1.0f}) // the face matters most
        for (const float aside : {-1.0f, 0.0f, 1.0f}) points.push_back(middle + up * share + across * aside);
    return points;
}

// How many of the points other figures hide from the eye with their limbs and weapons, in their present poses.
static int hiddenByOthers(const Object& filmed, Vector3 eye, const std::vector<Vector3>& points) {
    std::vector<bool> hidden(points.size());
    for (const SkinRenderer& figure : componentsOf<SkinRenderer>()) {
        if (!figure.mesh || figure.object().isBelow(filmed)) continue;
        const auto& bones = figure.mesh->bones();
        for (size_t k = 0; k < bones.size(); k++) {
            const Object* bone = bones[k].reach == Box() ? nullptr : figure.bone(static_cast<int>(k));
            if (!bone) continue;
            const Matrix toBone = bone->transform().world().inverse();
            const Vector3 from = toBone.point(eye);
            for (size_t i = 0; i < points.size(); i++) {
                const Vector3 way = toBone.point(points[i]) - from;
                const auto met = bones[k].reach.hit({from, way.normalized()});
                if (met && *met < way.length()) hidden[i] = true;
            }
        }
    }
    return static_cast<int>(std::ranges::count(hidden, true));
}

void SuperCamera::ChooseSide() {
    const auto* effects = targetObject ? targetObject->component<EffectController>() : nullptr;
    const auto* capsule = targetObject ? targetObject->component<CapsuleCollider>() : nullptr;
    if (!superCamera || !effects || !capsule || cameraMoveIdx != 0) return;
    const float high = effects->Height().y - targetObject->transform().position().y;
    float best = 1;
    int fewest = std::numeric_limits<int>::max();
    for (const float tried : {1.0f, -1.0f, 0.0f, 2.0f, -2.0f}) {
        side = tried;
        CameraAnimation(cameraMoveIdx, false);
        const TargetTransform& rig = *superCamera;
        const Vector3 eye = rig.targetPosition - rig.view * rig.distance;
        const auto seen = pointsOf(rig.targetPosition, rig.view, 2 * capsule->radius, high);
        int hidden = hiddenByOthers(*targetObject, eye, seen);
        for (const PlaceGround& ground : componentsOf<PlaceGround>()) hidden += ground.countHidden(eye, seen);
        if (hidden < fewest) fewest = hidden, best = tried;
        if (hidden == 0) break;
    }
    side = best;
    CameraAnimation(cameraMoveIdx, false);
    superCamera->onFrame(); // the rig stands there at once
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
        rig.SetView(rot * Vector3{-0.65f * side, -0.1f, -1});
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
