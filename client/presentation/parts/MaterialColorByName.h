#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Keeps a colour of several objects at one value.
class MaterialColorByName final : public Component {
public:
    std::string colorName = "_Color";
    Color color;
    float intensity = 1; // of all four channels
    std::vector<Ref<Object>> targetObjects; // empty: its own object
    bool isWithchild = false; // everything below them too

    void onFrame() override;

private:
    void Tint(const Object& target) const;
};

} // namespace game
