#pragma once

#include <string>

#include "client/presentation/MaterialColor.h"

namespace game {

// Sets the shader colour `colorName` of its object's mesh in each frame.
class MaterialThirdColor final : public MaterialColor {
public:
    std::string colorName = "_Color3";

protected:
    Name Property() const override { return colorName.empty() ? Name("_Color3") : Name(colorName); }
};

} // namespace game
