#pragma once

#include "client/Game.h"
#include "engine/base/Random.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class TargetTransform;

// Films one unit in place of the main camera. After some seconds, the screen fades to black and back, again and again.
class SuperCamera final : public Component {
public:
    Ref<Object> camera;          // the camera object, which a TargetTransform moves
    Ref<Object> blackScreen;     // a quad in front of the camera
    Ref<Object> targetObject;    // the filmed unit
    Ref<Object> temp_hideObject; // hidden while this camera films
    float distance = 3, height = 0; // metres, only for cameraMoveIdx 0
    float blackScreenPlayTimeA = 1, blackScreenPlayTimeB = 0.25f; // seconds to black, and back
    int cameraMoveIdx = 0; // 0: from the front; 1 and 2: around the unit; 3: through the unit's eyes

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
    int bBlockScreenStartStep = 0; // 0: no fade, 1: to black, 2: back
    Quaternion rot;
    float focusChangeRate = 3; // the screen becomes black at this gameTime() or later
    float rotY = -1;           // degrees per second around the unit
    float distanceM = 0;       // metres per second away from the unit
    Random random{id()};
};

} // namespace game
