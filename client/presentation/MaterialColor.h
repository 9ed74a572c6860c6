#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sets the colour of its object's mesh in each frame.
class MaterialColor : public Component {
public:
    Color color;
    float intensity = 1; // multiplies all four channels

    void onFrame() override;

protected:
    virtual Name Property() const { return "_Color"; }
};

} // namespace game
