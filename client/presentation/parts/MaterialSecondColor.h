#pragma once

#include <string>

#include "client/presentation/MaterialColor.h"

namespace game {

// Sets the shader colour `colorName` of its object's mesh in each frame.
class MaterialSecondColor final : public MaterialColor {
public:
    std::string colorName = "_Color2";

protected:
    Name Property() const override { return colorName.empty() ? Name("_Color2") : Name(colorName); }
};

} // namespace game
