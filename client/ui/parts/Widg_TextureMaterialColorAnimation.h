/*
 * Animates one colour property in the materials of several texture widgets, once or in a loop.
 */
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"

namespace engine {
class Material;
class TextureWidget;
} // namespace engine

namespace game {

class Widg_TextureMaterialColorAnimation : public Component {
public:
    std::vector<Ref<TextureWidget>> targets;
    Gradient colorGradient;
    // The intensity multiplies all four channels, alpha included.
    float durationTime = 1, intensity = 1;
    bool isPlayOnAwake = true, isLoop = false;
    // The material property that takes the colour. Targets whose material lacks it at the first
    // enabling are left out for good.
    std::string propname = "_Color";

    Widg_TextureMaterialColorAnimation();
    ~Widg_TextureMaterialColorAnimation() override;
    void Play();
    void onEnabled() override;
    void onFrame() override;

private:
    std::vector<std::unique_ptr<Material>> own; // copies of the materials, so that other widgets keep their colour
    double startTime = 0;
    bool bPlaying = false, isStarted = false;
};

} // namespace game
