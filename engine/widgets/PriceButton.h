#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {

class Label;
class Sprite;

// Shows a price on a button, below the caption, or in the middle if there is none. A price that the player cannot pay
// is red, but the button still works, so that a click can show what is missing. Disable the Button to grey it.
class PriceButton : public Component {
public:
    Ref<Label> caption, price;
    Ref<Sprite> icon; // picture of the currency
    Color missing; // colour of a price that the player cannot pay

    void show(const std::string& currency, int64_t price, bool canBePaid = true); // currency: name of a sprite
    void showText(const std::string& price, bool canBePaid = true); // price: such as "Free" or "3 left"

    void onEnabled() override { onLateFrame(); }
    void onLateFrame() override;

private:
    std::optional<Color> usual; // colour of the price in the template
};

} // namespace engine
