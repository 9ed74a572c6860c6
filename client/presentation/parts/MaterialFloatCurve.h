#pragma once

#include <string>

#include "client/presentation/MeshMaterials.h"
#include "client/presentation/PlayTime.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"

namespace game {

// Changes a shader value of its object along a curve, each time the object is shown.
class MaterialFloatCurve final : public Component {
public:
    std::string propname = "_Value0";
    float initValue = 0; // used until the curve begins
    Curve valueCurve;
    float intensity = 1;
    bool isSaturate = false; // keeps the value between 0 and 1
    float startDelay = 0, durationTime = 1;
    bool isPlayOnAwake = true, isLoop = false;
    bool isAutoDestruction = false; // destroys the object at the end

    void Play();

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    Materials materials;
    PlayTime time;
};

} // namespace game
