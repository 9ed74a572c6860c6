#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sets a colour in the materials of several objects in each frame.
class MaterialColorByName final : public Component {
public:
    std::string colorName = "_Color";
    Color color;
    float intensity = 1; // multiplies all four channels
    std::vector<Ref<Object>> targetObjects; // empty: the object of this component
    bool isWithchild = false; // colours the children of these objects, too

    void onFrame() override;

private:
    void Tint(const Object& target) const;
};

} // namespace game
