#include "client/ui/CSUIElementViewGrid_Repeat.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Widget.h"

namespace game {

void CSUIElementViewGrid_Repeat::InitDelegate(SetDataSlot fill, SetSlotChange change) {
    eventFunc = std::move(fill);
    slotChangeFunc = std::move(change);
}

void CSUIElementViewGrid_Repeat::InitChild(int dataCount) {
    maxCount = dataCount;
    slots.clear();
    for (Object& child : widgetForScroll->object().children()) {
        Slot slot{child, static_cast<int>(slots.size())};
        if (slot.index >= maxCount) slot.index = -1;
        child.hide();
        Place(slot);
        slots.push_back(slot);
    }
    Resize();
    UpdateViews();
}

void CSUIElementViewGrid_Repeat::Resize() {
    const int length = maxCount * static_cast<int>(pitch());
    (down() ? widgetForScroll->height : widgetForScroll->width) = length;
}

void CSUIElementViewGrid_Repeat::Place(Slot& slot) {
    const float way = static_cast<float>(slot.index) * pitch();
    const Vector3 before = slot.object->transform().localPosition();
    slot.object->transform().setLocalPosition(down() ? Vector3{before.x, -way, before.z}
                                                     : Vector3{way, before.y, before.z});
}

void CSUIElementViewGrid_Repeat::UpdateViews() {
    if (!scrollView || !widgetForScroll || slots.empty()) return;
    auto corners = scrollView->panel().worldCorners();
    const Transform& space = widgetForScroll->transform();
    const Vector3 lower = space.toLocal(corners[0]), upper = space.toLocal(corners[2]);
    const float from = down() ? -upper.y : lower.x, to = down() ? -lower.y : upper.x;
    const float centre = (from + to) / 2 / pitch();
    const int window = std::min(static_cast<int>(slots.size()), maxCount);

    for (Slot& slot : slots) {
        if (!slot.object || slot.index < 0) continue;
        int index = slot.index;
        while (static_cast<float>(index) < centre - static_cast<float>(window) / 2 && index + window < maxCount)
            index += window;
        while (static_cast<float>(index) > centre + static_cast<float>(window) / 2 && index - window >= 0)
            index -= window;
        if (index != slot.index) {
            slot.index = index;
            Place(slot);
        }
        const float start = static_cast<float>(index) * pitch() - pitch() / 2;
        const bool seen = start + pitch() > from && start < to;
        if (seen && slot.execIndex != index && eventFunc) {
            slot.shows = eventFunc(*slot.object, index, slot.execIndex);
            slot.execIndex = index;
        }
        if (seen || !Touches::isPressed(*slot.object))
            slot.object->show(seen && slot.shows); // a finger keeps what it holds
    }
}

void CSUIElementViewGrid_Repeat::DeleteElement(int index) {
    maxCount--;
    int highest = -1, lowest = maxCount;
    for (Slot& slot : slots)
        if (slot.index >= 0) highest = std::max(highest, slot.index), lowest = std::min(lowest, slot.index);
    for (Slot& slot : slots) {
        if (slot.execIndex == index) slot.execIndex = -1; // what it was filled with is gone
        else if (slot.execIndex > index) slot.execIndex--;
        if (slot.index == index) { // shows what comes behind the others, or before them
            slot.index = highest < maxCount ? highest : lowest - 1;
            slot.object->hide();
            if (slot.index >= 0) Place(slot);
        } else if (slot.index > index) {
            slot.index--;
            Place(slot);
            if (slotChangeFunc) slotChangeFunc(*slot.object, slot.index + 1, slot.index);
        }
    }
    Resize();
    UpdateViews();
}

REGISTER(CSUIElementViewGrid_Repeat, Component) { FIELDS(gridType, width, height, scrollView, widgetForScroll); }

} // namespace game
