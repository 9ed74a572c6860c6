#include "engine/widgets/Grid.h"

#include <algorithm>

#include "engine/core/World.h"

namespace engine {

std::vector<Object*> shownChildren(const Object& of, GridOrder order) {
    std::vector<Object*> list;
    for (Object& child : of.children())
        if (child.isShown()) list.push_back(&child);
    if (order == GridOrder::ByName)
        std::stable_sort(list.begin(), list.end(), [](Object* a, Object* b) { return a->name() < b->name(); });
    if (order == GridOrder::ByCreation)
        std::sort(list.begin(), list.end(), [](Object* a, Object* b) { return a->id() < b->id(); });
    return list;
}

void Grid::Reposition() {
    wanted = false;
    auto list = shownChildren(object(), order);
    int count = static_cast<int>(list.size()), line = perLine > 0 ? std::min(perLine, count) : count;
    if (count > 0) {
        int lines = (count + line - 1) / line;
        Vector2 whole{static_cast<float>(vertical ? lines : line) * cellWidth,
                      static_cast<float>(vertical ? line : lines) * cellHeight};
        Vector2 share = pivotShare(pivot);
        Vector2 start{cellWidth / 2 - whole.x * share.x, whole.y * (1 - share.y) - cellHeight / 2};
        for (int i = 0; i < count; i++) {
            int along = i % line, across = i / line;
            Transform& place = list[static_cast<size_t>(i)]->transform();
            place.setLocalPosition({start.x + static_cast<float>(vertical ? across : along) * cellWidth,
                                    start.y - static_cast<float>(vertical ? along : across) * cellHeight,
                                    place.localPosition().z});
        }
    }
    onLaidOut.raise(*this);
}

void Grid::onAnimate() {
    if (wanted) Reposition();
}

Object& Grid::addChild(const Object& source) {
    Object& child = clone(source, object());
    child.show();
    RepositionLater();
    return child;
}

REGISTER(Grid, Component) {
    FIELDS(cellWidth, cellHeight, perLine, vertical, order, pivot, onLaidOut);
    OPERATIONS(Reposition, RepositionLater);
}

} // namespace engine
