#pragma once

#include <string>

#include "client/presentation/MaterialColor.h"

namespace game {

// Keeps the second colour of its object's mesh at one value, or any other colour of its material.
class MaterialSecondColor final : public MaterialColor {
public:
    std::string colorName = "_Color2";

protected:
    Name Property() const override { return colorName.empty() ? Name("_Color2") : Name(colorName); }
};

} // namespace game
