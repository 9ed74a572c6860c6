#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Raises an event when its object is clicked, or when code sends it "OnClick". A disabled button is greyed and does
// nothing, but still covers what lies behind it.
class Button : public Component {
public:
    EventWith<Button> onClick;     // passes the button
    std::string sound; // name of the sound of a click, for playSound; empty: silent

    // Tints of the button and its children in these states, and names of sprites to show instead of its own, if any.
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
