#pragma once

#include <functional>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Runs its bindings when its object is clicked, or when code sends it "OnClick". Switched off, it is greyed
// and does nothing, and still keeps touches from what lies below.
class Button : public Component {
public:
    Event onClick; // with the button

    // How it and all below it look meanwhile. Names of sprites may stay empty.
    Color hover{1.08f, 1.08f, 1.08f, 1};
    Color pressed{0.82f, 0.82f, 0.82f, 1};
    Color disabled{0.6f, 0.6f, 0.6f, 0.8f};
    std::string hoverSprite, pressedSprite, disabledSprite;

    void OnClick();
    void OnPress(bool on) { down = on; }
    void OnHover(bool on) { over = on; }

    static inline std::function<void(Button&)> sound; // hears every click that counts

    void onDisabled() override { down = over = false; }

private:
    friend class Arranger;
    void show();
    bool down = false, over = false;
};

} // namespace engine
