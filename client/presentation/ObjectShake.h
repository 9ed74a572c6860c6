#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/Random.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Shakes its object around its position with decreasing strength. The strengths of overlapping shakes add up; the
// duration changes only if the new shake is stronger than what is left of the old one.
class ObjectShake : public Component {
public:
    bool isLocal = false; // shakes the local position, so that a moving parent takes the object along
    bool enableX = true, enableY = true, enableZ = false;
    float startDelay = 0; // not a delay: the shake ends when this share of its duration is left

    void Shake(Vector3 direction, float strength, float seconds); // direction: a factor for each axis
    void OnObjectShake(const std::string& text);                  // "strength,seconds"
    void Reset() { bOnShaked = false; }                           // ends the shake without moving the object back
    void OnEanble() { Reset(); }                                  // called by animations
    void Stop();                                                  // ends the shake and moves the object back

    void onFrame() override;

private:
    float Left() const; // share of the duration that is left
    void Move(Vector3 to);

    bool bOnShaked = false;
    float intensity = 0, durationTime = 0;
    double startTime = 0;
    Vector3 originalPosition, dirAndJitter;
    Random random{id()};
};

} // namespace game
