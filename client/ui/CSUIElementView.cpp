#include "client/ui/CSUIElementView.h"

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widget.h"

namespace game {

// ---- Building ----

void CSUIElementView::Clear() {
    pages.clear();
    currentWidth = currentHeight = 0;
}

void CSUIElementView::BeginPage() {
    currentPageInfo = {};
    building = true;
}

void CSUIElementView::EndPage() {
    if (std::exchange(building, false)) pages.push_back(std::exchange(currentPageInfo, {}));
}

void CSUIElementView::AddChild(Object& child) {
    if (!building) throw Error("[CSUIElementView] currentPageInfo is null");
    child.transform().setLocalPosition(
        {offsetX + currentWidth, currentHeight - offsetY, child.transform().localPosition().z});
    child.show();
    currentPageInfo.childs.push_back(child);
}

void CSUIElementView::AddChild(const std::vector<Object*>& childs, float width) {
    if (!building) throw Error("[CSUIElementView] currentPageInfo is null");
    const float before = currentWidth;
    for (Object* child : childs) {
        if (!child) continue;
        AddChild(*child);
        currentWidth += width;
    }
    currentWidth = before;
}

void CSUIElementView::AddGrid(const std::vector<Object*>& cells, GRID_TYPE type, int column, float width, float height,
                              int countPerPage) {
    const bool rows = type == GRID_TYPE::VERTICAL;
    int inPage = 0;
    for (Object* cell : cells) {
        if (inPage == 0) BeginPage();
        AddChild(*cell);
        const bool lineIsFull = ++inPage % column == 0;
        const auto back = static_cast<float>(column - 1);
        if (rows) {
            AddWidth(lineIsFull ? -back * width : width);
            if (lineIsFull) AddHeight(height);
        } else {
            AddHeight(lineIsFull ? -back * height : height);
            if (lineIsFull) AddWidth(width);
        }
        if (inPage < countPerPage) continue;
        EndPage();
        inPage = 0;
    }
    EndPage();
}

void CSUIElementView::RemoveItem(Object& item) {
    for (auto& page : pages) std::erase(page.childs, Ref<Object>(item));
}

// ---- Measuring ----

void CSUIElementView::CullPageInfo::Measure(const Object& space) {
    place = {};
    for (auto& child : childs) {
        if (!child) continue;
        const Rect rect = widgetBounds(*child, space);
        if (rect.width > 0) place = place.width > 0 ? place.around(rect) : rect;
    }
}

void CSUIElementView::ApplyBounds() {
    if (!scrollView) return;
    for (auto& page : pages) {
        page.Show(true); // Measure ignores hidden objects
        page.Measure(scrollView->object());
    }
    if (!widgetForScroll) return;
    widgetForScroll->width = widgetForScroll->height = 2;
    const Rect all = widgetBounds(widgetForScroll->object(), widgetForScroll->object());
    widgetForScroll->width = static_cast<int>(all.width);
    widgetForScroll->height = static_cast<int>(all.height);
}

// ---- Showing the pages inside the visible area ----

void CSUIElementView::CullPageInfo::Show(bool on) {
    const STATUS wanted = on ? STATUS::VISIBLE : STATUS::HIDE;
    if (status == wanted) return;
    status = wanted;
    for (auto& child : childs) with(child, [=](Object& object) { object.show(on); });
}

void CSUIElementView::CullPages() {
    if (!scrollView) return;
    const Rect seen = scrollView->panel().rect();
    for (auto& page : pages) {
        const Rect& place = page.place;
        const bool inside =
            place.y <= seen.top() && place.top() >= seen.y && place.x <= seen.right() && place.right() >= seen.x;
        // The first and the last page stay visible while the player pulls the list beyond its ends.
        const bool pulledPastStart = &page == &pages.front() && (place.x >= seen.right() || place.y <= seen.y);
        const bool pulledPastEnd = &page == &pages.back() && (place.right() <= seen.x || place.top() >= seen.top());
        if (inside) page.Show(true);
        else if (!pulledPastStart && !pulledPastEnd) page.Show(false);
    }
}

void CSUIElementView::FitSheet() {
    if (!sheet || !sheet->lower || !sheet->left || !scrollView || !widgetForScroll) return;
    if (!sheetCorner) sheetCorner = {sheet->left->y, sheet->lower->y};
    const Rect room = scrollView->panel().rect();
    const Vector2 gaps = {14, 20}; // units that stay free beside and below the entries
    const auto spare = [&](float room, int used, float gap) {
        return pages.empty() ? 0 : std::max(room - static_cast<float>(used) - gap, 0.0f);
    };
    sheet->left->y = sheetCorner->x + spare(room.width, widgetForScroll->width, gaps.x);
    sheet->lower->y = sheetCorner->y + spare(room.height, widgetForScroll->height, gaps.y);
}

void CSUIElementView::onDisabled() {
    if (!sheet || !sheetCorner) return;
    sheet->left->y = sheetCorner->x;
    sheet->lower->y = sheetCorner->y;
}

REGISTER(CSUIElementView, Component) {
    FIELDS(offsetX, offsetY, scrollView, widgetForScroll, sheet);
    OPERATIONS(OnSizeChange);
}

} // namespace game
