#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Raises an event when its object is clicked, or when code sends it "OnClick". A disabled button is greyed and does
// nothing, but still covers what lies behind it.
class Button : public Component {
public:
    EventWith<Button> onClick;
    std::string sound; // name of the click sound, passed to playSound; empty: silent

    // For each state, the tint of the button and its children, and the name of a sprite; empty: the usual sprite.
    Color hover{1.08f, 1.08f, 1.08f, 1};
    Color pressed{0.82f, 0.82f, 0.82f, 1};
    Color disabled{0.6f, 0.6f, 0.6f, 0.8f};
    std::string hoverSprite, pressedSprite, disabledSprite;

    void OnClick();
    void OnPress(bool on) { down = on; }
    void OnHover(bool on) { over = on; }

    static inline void (*playSound)(const std::string& name) = nullptr; // set by the application

    void onDisabled() override { down = over = false; }

private:
    friend class Arranger;
    void show();
    bool down = false, over = false;
};

} // namespace engine
