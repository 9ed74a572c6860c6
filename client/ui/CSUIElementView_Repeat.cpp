#include "client/ui/CSUIElementView_Repeat.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Widget.h"

namespace game {

void CSUIElementView_Repeat::onStarted() {
    if (scrollView) scrollView->panel().onClipMoved.add(*this, "OnMove");
}

void CSUIElementView_Repeat::InitDelegate(SetDataSlot fill, SetSlotChange change, SetSlotDelete deleted) {
    eventFunc = std::move(fill);
    slotChangeFunc = std::move(change);
    slotDeleteFunc = std::move(deleted);
}

void CSUIElementView_Repeat::SetElement(int page, bool show) {
    if (page < 0 || page >= static_cast<int>(pages.size())) return;
    for (auto& child : pages[static_cast<size_t>(page)].childs) with(child, [=](Object& object) { object.show(show); });
}

void CSUIElementView_Repeat::SetElementType(int page, STATUS status) {
    if (page >= 0 && page < static_cast<int>(pages.size())) pages[static_cast<size_t>(page)].status = status;
}

void CSUIElementView_Repeat::SetElementInfo(int max, int elementCount, float elementSize) {
    maxCount = max;
    this->elementCount = elementCount;
    this->elementSize = elementSize;
}

void CSUIElementView_Repeat::deleteElement() {
    maxCount = std::max(maxCount - 1, 0);
    elementCount = std::min(elementCount, maxCount);
}

// ---- Measuring ----

const Object& CSUIElementView_Repeat::space() const { return widgetForScroll ? widgetForScroll->object() : object(); }

void CSUIElementView_Repeat::ApplyBounds() {
    for (auto& page : pages) page.Measure(space());
    if (!widgetForScroll) return;
    widgetForScroll->width = widgetForScroll->height = 2;
    const Rect all = widgetBounds(widgetForScroll->object(), widgetForScroll->object());
    widgetForScroll->width = static_cast<int>(all.width);
    widgetForScroll->height = static_cast<int>(all.height);
    SetScrollLength();
}

void CSUIElementView_Repeat::SetScrollLength() {
    if (!widgetForScroll) return;
    (isVertical() ? widgetForScroll->height : widgetForScroll->width) = maxCount * static_cast<int>(elementSize);
}

void CSUIElementView_Repeat::OnSizeChange() {
    ApplyBounds();
    UpdateViews();
}

// ---- Moving and filling pages ----

void CSUIElementView_Repeat::Shift(CullPageInfo& page, int entries) {
    const float distance = static_cast<float>(entries) * elementSize;
    const Vector3 by = isVertical() ? Vector3{0, -distance, 0} : Vector3{distance, 0, 0};
    page.place.x += by.x;
    page.place.y += by.y;
    if (page.childs.empty() || !page.childs.front()) return;
    Transform& place = page.childs.front()->transform();
    place.setLocalPosition(place.localPosition() + by);
}

void CSUIElementView_Repeat::SetSplit(Vector3 centre) {
    const float half = elementSize * static_cast<float>(elementCount) / 2;
    if (half <= 0) return;
    for (auto& page : pages) {
        if (page.status == STATUS::NONE || page.childs.empty() || !page.childs.front()) continue;
        const Vector3 place = page.childs.front()->transform().localPosition();
        // How far the view has scrolled past the page.
        float behind = isVertical() ? place.y - centre.y : centre.x - place.x;
        int by = 0; // number of entries by which the page moves: a multiple of elementCount
        for (; behind > half && page.index + by + elementCount < maxCount; behind -= 2 * half) by += elementCount;
        for (; behind < -half && page.index + by - elementCount >= 0; behind += 2 * half) by -= elementCount;
        if (by == 0) continue;
        Shift(page, by);
        page.index += by;
        page.status = STATUS::INIT;
    }
}

void CSUIElementView_Repeat::Fill(CullPageInfo& page) {
    const bool filled = eventFunc(page.childs, page.index, page.execIndex);
    if (filled) page.execIndex = page.index;
    page.Show(filled);
}

void CSUIElementView_Repeat::UpdateViews() {
    if (!scrollView) return;
    const auto corners = scrollView->panel().worldCorners();
    const Transform& transform = space().transform();
    const Vector3 lower = transform.toLocal(corners[0]), upper = transform.toLocal(corners[2]);
    SetSplit((lower + upper) / 2);
    std::stable_sort(pages.begin(), pages.end(), [](auto& a, auto& b) { return a.index < b.index; });
    for (auto& page : pages) {
        if (page.status == STATUS::NONE || page.childs.empty() || !page.childs.front()) continue;
        const Rect& place = page.place;
        const bool seen = place.top() > lower.y && place.y < upper.y && place.right() > lower.x && place.x < upper.x;
        if (seen && page.status == STATUS::INIT && eventFunc) Fill(page);
        else if (seen && page.status == STATUS::HIDE && page.index < maxCount) page.Show(true);
        if (seen || Touches::isPressed(*page.childs.front())) continue; // hiding a pressed object would end the touch
        const bool fillLater = page.status == STATUS::INIT;
        page.Show(false);
        if (fillLater) page.status = STATUS::INIT;
    }
}

REGISTER(CSUIElementView_Repeat, CSUIElementView) {
    FIELDS(gridType);
    OPERATIONS(OnMove);
}

} // namespace game
