#include "engine/widgets/PriceButton.h"

#include <cmath>

#include "engine/base/Format.h"
#include "engine/widgets/Set.h"

namespace engine {

void PriceButton::show(const std::string& currency, int64_t amount, bool canBePaid) {
    showText(format("{0:N0}", amount), canBePaid);
    setSprite(icon, currency);
}

void PriceButton::showText(const std::string& text, bool canBePaid) {
    setSprite(icon, "");
    setText(price, text);
    if (!usual && price) usual = price->color;
    setColor(price, canBePaid ? usual.value_or(Color()) : missing);
}

// Places caption, price and icon. The picture of a button shows its thickness at the lower edge, so the middle of its
// face lies above the middle of the picture.
void PriceButton::onLateFrame() {
    const Widget* frame = object().component<Widget>();
    if (!frame) return;
    constexpr float thickness = 4;
    const bool hasBoth = caption && !caption->text.empty() && price && !price->text.empty();
    const float apart = hasBoth ? frame->extent().y * 0.17f : 0;
    if (hasBoth) caption->height = static_cast<int>(std::lround(frame->extent().y * 0.27f));
    auto setY = [](auto& widget, float y) {
        if (!widget) return;
        Vector3 place = widget->transform().localPosition();
        widget->transform().setLocalPosition({place.x, y, place.z});
    };
    setY(caption, thickness + apart);
    setY(price, thickness - apart);
    setY(icon, thickness - apart);
}

REGISTER(PriceButton, Component) { FIELDS(caption, price, icon, missing); }

} // namespace engine
