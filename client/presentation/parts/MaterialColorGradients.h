#pragma once

#include <string>
#include <vector>

#include "client/presentation/MeshMaterials.h"
#include "client/presentation/PlayTime.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"

namespace game {

// Changes the colour of an object over time along several gradients, one after another. Each gradient names its
// successor in nextPlayIndex.
class MaterialColorGradients final : public Component {
public:
    struct COLOR_GRADIENT {
        std::string propname = "_Color";
        Color initColor; // shown until the gradient begins
        Gradient colorGradient;
        float intensity = 1;
        float startDelay = 0, durationTime = 1;
        bool isLoop = false;
        bool withChild = false; // colours the object's children, too
        int nextPlayIndex = 0;  // -1: no gradient follows
    };
    std::vector<COLOR_GRADIENT> gradients;
    int gradientIndex = 0;
    bool isPlayOnAwake = true;
    bool isAutoDestruction = false; // destroys the object when a gradient ends, instead of starting the next gradient

    void Play();
    void SetMaterialColorGradient(int index);

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    COLOR_GRADIENT* Current();

    Materials materials;
    PlayTime time;
};

} // namespace game
