#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

struct MaterialColorCustom_Element {
    std::string name; // name of the shader value, for example "_Color"
    Color color{0.5f, 0.5f, 0.5f, 1};
    float intensity = 1; // multiplies all four channels
};

// Sets several colours of its object's mesh in each frame.
class MaterialCustomMultiColor final : public Component {
public:
    std::vector<MaterialColorCustom_Element> elements;

    void onFrame() override;
};

} // namespace game
