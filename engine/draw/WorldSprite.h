#pragma once

#include "engine/core/Component.h"
#include "engine/draw/Canvas.h"

namespace engine {

// A sprite in the world, facing along its object's -z axis. Its fields may change at any time.
class WorldSprite final : public Component, public CanvasItem {
public:
    Ref<Atlas> atlas;
    std::string name;
    Color color;
    float pixelSize = 0.01f; // metres per unit of the sprite

    void paint(Brush& brush) override;
    void onEnabled() override;
    void onDisabled() override;
    void onLateFrame() override;

private:
    struct Shown {
        Ref<Atlas> atlas;
        std::string name;
        Color color;
        float pixelSize = 0;
        bool operator==(const Shown&) const = default;
    };
    Canvas canvas;
    Shown shown;
};

} // namespace engine
