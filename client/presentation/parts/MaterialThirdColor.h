#pragma once

#include <string>

#include "client/presentation/MaterialColor.h"

namespace game {

// Keeps the third colour of its object's mesh at one value, or any other colour of its material.
class MaterialThirdColor final : public MaterialColor {
public:
    std::string colorName = "_Color3";

protected:
    Name Property() const override { return colorName.empty() ? Name("_Color3") : Name(colorName); }
};

} // namespace game
