#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Keeps the colour of its object's mesh at one value.
class MaterialColor : public Component {
public:
    Color color;
    float intensity = 1; // of all four channels

    void onFrame() override;

protected:
    virtual Name Property() const { return "_Color"; }
};

} // namespace game
