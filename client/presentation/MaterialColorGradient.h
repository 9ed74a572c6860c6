#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/presentation/PlayTime.h"
#include "engine/core/Component.h"
#include "engine/draw/Material.h"
#include "engine/motion/Curve.h"

namespace game {

// Changes the colour of an object over time along a gradient, each time the object is shown.
class MaterialColorGradient final : public Component {
public:
    std::string propname = "_Color";
    Color initColor; // shown until the gradient begins
    Gradient colorGradient;
    float intensity = 1;
    float startDelay = 0, durationTime = 1;
    bool isPlayOnAwake = true, isLoop = false;
    bool withChild = false;         // colours the object's children, too
    bool withOriginalColor = true;  // the gradient is combined with the colours of the materials; false: with white
    bool isAdditive = false;
    bool isAutoDestruction = false; // destroys the object at the end

    void Play();

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    struct Tinted {
        Ref<Material> material;
        Color orgColor;
    };
    std::vector<Tinted> materials;
    PlayTime time;
};

} // namespace game
