#pragma once

#include "client/presentation/MeshMaterials.h"
#include "client/presentation/ObjectAnimator.h"

namespace game {

// Runs the shader value "_TimerValue0" of its object and all children from 0 to 1.
class MaterialTimer final : public ObjectAnimator {
public:
    int timerID = 0;    // the digit in the value's name
    float speed = 0.1f; // at 0.1, the value rises from 0 to 1 in 10 seconds
    float power = 1;    // above 1, the value rises slowly at first

    // Returns the materials that a timer changes: the materials of all meshes, and the material of the object's own
    // particles or trail.
    static Materials MaterialsOf(Object& object);

    void Play() override;

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;
    void onDisabled() override;

private:
    Materials materials;
    Name property;
    double startTime = 0;
};

} // namespace game
