#include "client/ui/ButtonRow.h"

#include <utility>

#include "engine/core/Object.h"

namespace game {

void ButtonRow::onLateFrame() {
    float width = -between;
    for (auto& part : parts)
        if (part && part->object().isShown()) width += part->extent().x + between;
    float left = at - width * pivotShare(pivot).x;
    for (auto& part : parts) {
        if (!part || !part->object().isShown()) continue;
        Vector3 place = part->transform().localPosition();
        const float wanted = left - part->rect().x;
        left += part->extent().x + between;
        if (std::exchange(place.x, wanted) != wanted) part->transform().setLocalPosition(place);
    }
}

REGISTER(ButtonRow, Component) { FIELDS(parts, pivot, at, between); }

} // namespace game
