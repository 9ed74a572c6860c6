#pragma once

#include "engine/core/Component.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/TextLayout.h"

namespace engine {

// A text in the world. To be read, the object must face away from the camera.
class WorldText final : public Component, public CanvasItem {
public:
    std::string text;
    Ref<Font> font;    // null: Font::title()
    float size = 0.3f; // letter size in metres
    Color color;
    TextEffect effect = TextEffect::None;
    Color effectColor{0.15f, 0.1f, 0.12f, 1};
    Ref<Material> material; // null: the default material for texts
    bool isOneSided = false; // true: invisible from behind. A change takes effect when the component is next enabled

    void paint(Brush& brush) override;
    void onEnabled() override;
    void onDisabled() override;
    void onLateFrame() override;

private:
    struct Shown {
        std::string text;
        Ref<Font> font;
        float size = 0;
        Color color, effectColor;
        TextEffect effect = TextEffect::None;
        Ref<Material> material;
        bool operator==(const Shown&) const = default;
    };
    Shown now() const { return {text, font, size, color, effectColor, effect, material}; }
    Canvas canvas;
    TextLayout layout;
    Shown shown;
};

} // namespace engine
