#pragma once

#include <string>

#include "client/presentation/MaterialColor.h"

namespace game {

// Sets a colour of its object's mesh in each frame: the third one, or the one that colorName names.
class MaterialThirdColor final : public MaterialColor {
public:
    std::string colorName = "_Color3";

protected:
    Name Property() const override { return colorName.empty() ? Name("_Color3") : Name(colorName); }
};

} // namespace game
