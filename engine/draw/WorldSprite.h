#pragma once

#include "engine/core/Component.h"
#include "engine/draw/Canvas.h"

namespace engine {

// A picture of an atlas that stands in the world like a sign. Its fields may be written at any time.
class WorldSprite final : public Component, public CanvasItem {
public:
    Ref<Atlas> atlas;
    std::string name;
    Color color;
    float pixelSize = 0.01f; // units of its object for each of the picture's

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
