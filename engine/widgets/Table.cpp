/*
 * Places the shown children in two passes: the first measures them all and finds the width of each
 * column, the second moves them. Both passes are needed because a later row can still widen a
 * column.
 */
#include "engine/widgets/Table.h"

#include <algorithm>

#include "engine/widgets/Area.h"

namespace engine {

void Table::Reposition() {
    wanted = false;
    auto list = shownChildren(object(), order);
    // At least 1 even without children, since it is used as a divisor.
    size_t perLine = columns > 0 ? static_cast<size_t>(columns) : std::max<size_t>(list.size(), 1);
    std::vector<Rect> bounds;
    std::vector<float> widths(perLine);
    for (size_t i = 0; i < list.size(); i++) {
        bounds.push_back(widgetBounds(*list[i], *list[i]->parent()));
        widths[i % perLine] = std::max(widths[i % perLine], bounds[i].width);
    }
    float x = 0, y = 0, highest = 0;
    for (size_t i = 0; i < list.size(); i++) {
        Transform& place = list[i]->transform();
        Vector3 at = place.localPosition();
        // Moves the child by the distance between its measured top left corner and the wanted one,
        // so its pivot doesn't matter and a second run changes nothing.
        place.setLocalPosition({at.x + x - bounds[i].x, at.y + y - bounds[i].top(), at.z});
        highest = std::max(highest, bounds[i].height);
        x += widths[i % perLine] + gapX;
        if ((i + 1) % perLine != 0) continue;
        x = 0;
        y -= highest + gapY;
        highest = 0;
    }
}

void Table::onAnimate() {
    if (wanted) Reposition();
}

REGISTER(Table, Component) {
    FIELDS(columns, gapX, gapY, order);
    OPERATIONS(Reposition, RepositionLater);
}

} // namespace engine
