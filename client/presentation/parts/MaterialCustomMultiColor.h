#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

struct MaterialColorCustom_Element {
    std::string name; // of the colour in the material
    Color color{0.5f, 0.5f, 0.5f, 1};
    float intensity = 1; // of all four channels
};

// Keeps several colours of its object's mesh at fixed values.
class MaterialCustomMultiColor final : public Component {
public:
    std::vector<MaterialColorCustom_Element> elements;

    void onFrame() override;
};

} // namespace game
