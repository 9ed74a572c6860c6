#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Random.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"

namespace game {

// Shakes several objects together; a curve decides how strongly over time.
class ObjectShakeAdvanced final : public Component {
public:
    float startDelay = 0; // seconds before each shake
    Curve intensityCurve{.keys = {}};
    std::vector<Ref<Object>> targetObjects; // empty: the object of this component
    bool enableX = true, enableY = true, enableZ = false;
    float intensity = 0, durationTime = 0; // OnAwake shakes with these values

    void Shake(Vector3 direction, float strength, float seconds);
    void OnObjectShake(const std::string& text); // "strength,seconds"
    void OnAwake(); // moves the objects back, and shakes them again

    void onStarted() override;
    void onFrame() override;

private:
    void Place(Vector3 offset);
    float Passed() const; // seconds since the shake has begun; below 0 during the delay
    double startTime = 0;
    std::vector<Vector3> originalLocalPositions;
    bool bOnShaked = false;
    Vector3 dirAndJitter{1, 1, 1};
    Random random{id()};
};

} // namespace game
