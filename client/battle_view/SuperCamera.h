#pragma once

#include "client/Game.h"
#include "engine/base/Random.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class TargetTransform;

// Films one unit in place of the main camera, and fades to black between the shots.
class SuperCamera final : public Component {
public:
    Ref<Object> camera;          // with a TargetTransform
    Ref<Object> blackScreen;     // a quad in front of it
    Ref<Object> targetObject;    // the unit
    Ref<Object> temp_hideObject; // hidden meanwhile
    float distance = 3, height = 0; // of shot 0
    float blackScreenPlayTimeA = 1, blackScreenPlayTimeB = 0.25f; // seconds to black, and back
    int cameraMoveIdx = 0; // 0: from the front; 1 and 2: around the unit; 3: with its eyes

    void CameraAnimation(int shot, bool starting);
    void BlackScreenFadeInOutStart();
    void BlackScreenFadeInOut();

    void onEnabled() override;
    void onFrame() override;
    void onDisabled() override;

private:
    void BeginShot(int shot, float radius);

    Ref<TargetTransform> superCamera;
    Ref<Object> mainCamera;
    double blackScreenStartTime = 0;
    int bBlockScreenStartStep = 0; // 1: to black, 2: back
    Quaternion rot;
    float focusChangeRate = 3; // seconds of a shot
    float rotY = -1;           // degrees per second
    float distanceM = 0;       // metres per second
    Random random{id()};
};

} // namespace game
