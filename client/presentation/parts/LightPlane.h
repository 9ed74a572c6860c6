#pragma once

#include "client/presentation/CharacterShadow.h"

namespace game {

// Light on the ground below its object.
class LightPlane final : public CharacterShadow {
public:
    LightPlane() { intensity = 0.7f; }
    bool autoScale = false; // larger, the higher the object is
    Color color;

    void onFrame() override;
};

} // namespace game
