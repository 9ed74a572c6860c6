#pragma once

#include <string>

#include "client/presentation/MaterialColor.h"

namespace game {

// Sets a colour of its object's mesh in each frame: the second one, or the one that colorName names.
class MaterialSecondColor final : public MaterialColor {
public:
    std::string colorName = "_Color2";

protected:
    Name Property() const override { return colorName.empty() ? Name("_Color2") : Name(colorName); }
};

} // namespace game
