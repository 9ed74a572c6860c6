#pragma once

#include <memory>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Material;
class Mesh;
} // namespace engine

namespace game {

// Draws a soft shadow on the ground below its object. The shadow becomes fainter as the object rises.
class CharacterShadow : public Component {
public:
    Ref<Object> shadow; // a template: its mesh and material are drawn
    Vector3 offset;
    float intensity = 1;
    float sizeX = 1, sizeY = 1;
    bool autoBrightness = true;
    float autoBrightnessLength = 4; // height in metres at which the shadow disappears

    void onStarted() override;
    void onFrame() override;
    void onDestroyed() override;

protected:
    float Nearness() const; // 1 on the ground, 0 at autoBrightnessLength and above
    void Draw(float scale) const;
    std::unique_ptr<Material> shadowMaterial;
    Ref<Mesh> mesh;
};

} // namespace game
