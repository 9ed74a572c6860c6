#include "client/ui/CSUIElementView.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widget.h"

namespace game {

// ---- Building ----

void CSUIElementView::Clear() {
    pages.clear();
    currentWidth = currentHeight = 0;
}

void CSUIElementView::BeginPage() {
    pages.emplace_back();
    building = true;
}
void CSUIElementView::EndPage() { building = false; }

void CSUIElementView::AddChild(Object& child) {
    if (!building) throw Error("[CSUIElementView] currentPageInfo is null");
    child.transform().setLocalPosition(
        {offsetX + currentWidth, currentHeight - offsetY, child.transform().localPosition().z});
    child.show();
    pages.back().childs.push_back(child);
}

void CSUIElementView::AddChild(const std::vector<Object*>& childs, float width) {
    const float before = currentWidth;
    for (Object* child : childs) {
        if (!child) continue;
        AddChild(*child);
        currentWidth += width;
    }
    currentWidth = before;
}

void CSUIElementView::RemoveItem(Object& item) {
    for (auto& page : pages) std::erase(page.childs, Ref<Object>(item));
}

void CSUIElementView::ApplyBounds() {
    if (!scrollView) return;
    for (auto& page : pages) {
        page.Show(true); // what is hidden has no size
        page.place = {};
        for (auto& child : page.childs) {
            if (!child) continue;
            const Rect rect = widgetBounds(*child, scrollView->object());
            page.place = page.place.width > 0 ? page.place.around(rect) : rect;
        }
    }
    if (!widgetForScroll) return;
    widgetForScroll->width = widgetForScroll->height = 2;
    const Rect all = widgetBounds(widgetForScroll->object(), widgetForScroll->object());
    widgetForScroll->width = static_cast<int>(all.width);
    widgetForScroll->height = static_cast<int>(all.height);
}

// ---- Showing what is in sight ----

void CSUIElementView::CullPageInfo::Show(bool on) {
    const Status wanted = on ? Status::Visible : Status::Hidden;
    if (status == wanted) return;
    status = wanted;
    for (auto& child : childs) with(child, [=](Object& object) { object.show(on); });
}

void CSUIElementView::UpdateViews() {
    if (!scrollView) return;
    const Rect seen = scrollView->panel().rect();
    for (auto& page : pages) {
        const Rect& place = page.place;
        page.Show(place.y <= seen.top() && place.top() >= seen.y && place.x <= seen.right() && place.right() >= seen.x);
    }
}

// ---- Grids ----

void CSUIElementViewGrid::Reposition() {
    for (auto& page : pages) page.Show(true);
    Clear();
    std::vector<Object*> cells;
    for (Object& child : widgetForScroll->object().children())
        if (child.isShown()) cells.push_back(&child);
    const bool rows = gridType == GRID_TYPE::VERTICAL;
    for (size_t i = 0; i < cells.size(); i++) {
        const int cell = static_cast<int>(i), line = cell / column, inLine = cell % column;
        if (cell % countPerPage == 0) BeginPage();
        AddWidth(static_cast<float>(rows ? inLine : line) * width - GetCurrentWidth());
        AddHeight(static_cast<float>(rows ? line : inLine) * height + GetCurrentHeight());
        AddChild(*cells[i]);
    }
    EndPage();
    ApplyBounds();
}

// ---- Grids in containers ----

void CSUIElementView_Split::Clear() {
    cells.clear();
    cols = 0;
    currentWidth = currentHeight = 0;
}

void CSUIElementView_Split::AddChild(Object& child) {
    for (auto& container : splits) // it may come a second time; places count from the view
        if (container && child.parent() == &container->object()) child.setParent(object());
    child.transform().setLocalPosition(
        {offsetX + currentWidth, currentHeight - offsetY, child.transform().localPosition().z});
    if (!splits.empty()) {
        const size_t page = cols / static_cast<size_t>(countPerPage);
        with(splits[std::min(page, splits.size() - 1)],
             [&](Widget& container) { child.setParent(container.object()); });
    }
    child.show();
    cells.push_back(child);
    const bool lineIsFull = ++cols % static_cast<size_t>(column) == 0;
    if (gridType == GRID_TYPE::VERTICAL) {
        currentHeight = lineIsFull ? 0 : currentHeight + height;
        if (lineIsFull) currentWidth += width;
    } else {
        currentWidth = lineIsFull ? 0 : currentWidth + width;
        if (lineIsFull) currentHeight -= height;
    }
}

void CSUIElementView_Split::RemoveItem(Object& item) { std::erase(cells, Ref<Object>(item)); }

void CSUIElementView_Split::Reposition() {
    const auto before = std::exchange(cells, {});
    Clear();
    for (auto& cell : before) with(cell, [&](Object& child) { AddChild(child); });
}

void CSUIElementView_Split::onFrame() {
    if (!scrollView || cols == 0 || splits.empty()) return;
    const Rect seen = scrollView->panel().rect();
    const size_t last = std::min((cols - 1) / static_cast<size_t>(countPerPage), splits.size() - 1);
    for (size_t i = 0; i <= last; i++)
        with(splits[i], [&](Widget& container) {
            const auto corners = container.worldCorners();
            const Vector3 lower = scrollView->transform().toLocal(corners[0]),
                          upper = scrollView->transform().toLocal(corners[2]);
            container.object().show(i == last || (lower.x <= seen.right() && upper.x >= seen.x &&
                                                  lower.y <= seen.top() && upper.y >= seen.y));
        });
}

// ---- The pool ----

Object& CSUIElementPool::GetObject() {
    std::erase_if(object_pools, [](auto& object) { return !object; });
    if (object_pools.empty()) {
        Object& copy = cloneBeside(*object_base);
        copy.setName(format("{0}_{1:D3}", object_base->name(), amount_of_pools++));
        copy.hide();
        copy.setParent(object());
        object_pools.push_back(copy);
    }
    used_object.push_back(object_pools.back());
    object_pools.pop_back();
    return *used_object.back();
}

void CSUIElementPool::Release(Object& object) {
    if (std::erase(used_object, Ref<Object>(object)) == 0) {
        log::error("[]{0} is not my object", object.name());
        return;
    }
    object.setParent(this->object());
    object.hide();
    object_pools.push_back(object);
}

REGISTER(CSUIElementView, Component) {
    FIELDS(offsetX, offsetY, scrollView, widgetForScroll);
    OPERATIONS(OnSizeChange);
}
REGISTER(CSUIElementViewGrid, CSUIElementView) {
    FIELDS(gridType, column, width, height, countPerPage);
    OPERATIONS(Reposition);
}
REGISTER(CSUIElementView_Split, Component) {
    FIELDS(gridType, offsetX, offsetY, width, height, column, countPerPage, scrollView, splits);
    OPERATIONS(Reposition);
}
REGISTER(CSUIElementPool, Component) { FIELDS(object_base); }

} // namespace game
