#pragma once

#include <string>

#include "client/Game.h"
#include "engine/base/Random.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Shakes its object around the place where it stands, less and less. Strengths add up; only a shake that is
// stronger than what is left brings its own length.
class ObjectShake : public Component {
public:
    // Filled by templates.
    bool isLocal = false; // moves in its parent, so that it may be carried along meanwhile
    bool enableX = true, enableY = true, enableZ = false;
    float startDelay = 0; // it ends when so large a share of its length is left

    void Shake(Vector3 direction, float strength, float seconds); // direction: how much along each axis
    void OnObjectShake(const std::string& text);                  // "0.2,0.35": strength and seconds
    void Reset() { bOnShaked = false; }                           // ends it where the object is
    void Stop();                                                  // and puts the object back

    void onFrame() override;

private:
    float Left() const; // share of its length
    void Move(Vector3 to);

    bool bOnShaked = false;
    float intensity = 0, durationTime = 0;
    double startTime = 0;
    Vector3 originalPosition, dirAndJitter;
    Random random{id()};
};

} // namespace game
