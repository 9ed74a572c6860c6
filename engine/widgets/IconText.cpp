#include "engine/widgets/IconText.h"

#include <algorithm>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace engine {

static void moveTo(Object& object, float x) {
    Vector3 place = object.transform().localPosition();
    object.transform().setLocalPosition({x, place.y, place.z});
}

void IconText::Refresh() {
    const Widget* frame = object().component<Widget>();
    if (!frame || !label) return;
    Rect room = frame->rect();
    float iconWidth = icon && icon->picture() ? icon->extent().x : 0;
    float beside = iconWidth > 0 && !label->text.empty() ? iconWidth + gap : iconWidth;
    label->width = std::max(static_cast<int>(room.width - 2 * margin - beside), 1);
    float text = std::min(label->printedSize().x, static_cast<float>(label->width));
    float from = room.centre().x - (beside + text) / 2;
    if (icon) moveTo(icon->object(), from + iconWidth / 2);
    moveTo(label->object(), from + beside + text / 2);
}

REGISTER(IconText, Component) {
    FIELDS(icon, label, margin, gap);
    OPERATIONS(Refresh);
}

} // namespace engine
