#include "client/ui/CSUIElementView.h"

#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widget.h"

namespace game {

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

REGISTER(CSUIElementView, Component) {
    FIELDS(offsetX, offsetY, scrollView, widgetForScroll);
    OPERATIONS(OnSizeChange);
}

} // namespace game
