#pragma once

#include <memory>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Material;
class Mesh;
} // namespace engine

namespace game {

// A soft spot on the ground below its object, however high that is. It becomes fainter as the object rises.
class CharacterShadow : public Component {
public:
    Ref<Object> shadow; // a template: its mesh and material are drawn
    Vector3 offset;
    float intensity = 1;
    float sizeX = 1, sizeY = 1;
    bool autoBrightness = true;
    float autoBrightnessLength = 4; // metres up to which it can be seen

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
