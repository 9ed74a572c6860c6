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
    child.transform().setLocalPosition({offsetX + currentWidth, currentHeight - offsetY, child.transform().localPosition().z});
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
REGISTER(CSUIElementPool, Component) { FIELDS(object_base); }

} // namespace game
