#pragma once

#include "client/presentation/CharacterShadow.h"

namespace game {

// Draws a spot of light on the ground below its object.
class LightPlane final : public CharacterShadow {
public:
    LightPlane() { intensity = 0.7f; }
    bool autoScale = false; // the spot grows as the object rises
    Color color;

    void onFrame() override;
};

} // namespace game
