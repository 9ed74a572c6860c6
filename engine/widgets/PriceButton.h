#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {

class Label;
class Sprite;

// A price on a button, below its caption or in the middle without one. A price that the player can't pay is red, and the
// button still works, to tell what is missing. Disable the Button to grey it.
class PriceButton : public Component {
public:
    Ref<Label> caption, price;
    Ref<Sprite> icon; // of the currency
    Color missing; // of a price that can't be paid

    void show(const std::string& currency, int64_t price, bool canBePaid = true); // the currency is a sprite
    void showText(const std::string& price, bool canBePaid = true); // without a currency: "Free", "3 left"

    void onEnabled() override { onLateFrame(); }
    void onLateFrame() override;

private:
    std::optional<Color> usual; // as the template has it
};

} // namespace engine
