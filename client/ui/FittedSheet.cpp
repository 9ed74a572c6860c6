#include "client/ui/FittedSheet.h"

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/widgets/Label.h"

namespace game {

static bool isThere(const Ref<Widget>& part) {
    const Label* text = dynamic_cast<const Label*>(part.get());
    return part && part->object().isShown() && part->extent().y > 0 && !(text && text->text.empty());
}

float FittedSheet::Height() const {
    float height = above + below - between;
    for (auto& part : parts)
        if (isThere(part)) height += part->extent().y + between;
    return height;
}

void FittedSheet::Fit() {
    Widget* sheet = object().component<Widget>();
    if (!sheet) return;
    if (shortened) shortened->height = 0; // 0: the label is as high as its text again
    shortened = nullptr;
    for (auto& part : parts) {
        Label* text = dynamic_cast<Label*>(part.get());
        const float excess = Height() - highest;
        if (excess <= 0 || !text || text->height > 0 || text->extent().y <= excess) continue;
        text->height = roundToInt(text->extent().y - excess);
        shortened = text;
        break;
    }
    sheet->height = roundToInt(Height());
    float top = sheet->rect().top() - above;
    for (auto& part : parts) {
        if (!isThere(part)) continue;
        Vector3 place = part->transform().localPosition();
        place.y = top - part->rect().top();
        if (place.y != part->transform().localPosition().y) part->transform().setLocalPosition(place);
        top -= part->extent().y + between;
    }
}

REGISTER(FittedSheet, Component) { FIELDS(parts, above, between, below, highest); }

} // namespace game
