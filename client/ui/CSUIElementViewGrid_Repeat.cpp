#include "client/ui/CSUIElementViewGrid_Repeat.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Widget.h"

namespace game {

void CSUIElementViewGrid_Repeat::InitChild(int dataCount, int elementCount) {
    for (auto& page : pages)
        for (auto& child : page.childs) with(child, [](Object& object) { object.show(); });
    Clear();
    SetElementInfo(dataCount, elementCount, pitch());
    std::vector<Object*> cells;
    for (Object& child : widgetForScroll->object().children()) {
        if (child.isShown()) cells.push_back(&child);
        else log::info("DisAbleActive -{0}", child.name());
    }
    AddGrid(cells, gridType, column, width, height, countPerPage);
    for (size_t i = 0; i < pages.size(); i++) pages[i].index = static_cast<int>(i);
    ApplyBounds();
}

void CSUIElementViewGrid_Repeat::Reposition(int dataCount) {
    int slots = 0;
    for ([[maybe_unused]] Object& child : widgetForScroll->object().children()) slots++;
    SetElementInfo(dataCount, slots, pitch());
    Clear();
    ApplyBounds();
}

static std::string nameOf(const std::vector<Ref<Object>>& childs) {
    return childs.empty() || !childs.front() ? "" : childs.front()->name();
}

// Moves a page one place towards the start of the list after an earlier entry was deleted. The page still shows the
// same entry.
void CSUIElementViewGrid_Repeat::Step(CullPageInfo& page, int swapIndex, bool execFunc) {
    page.index--;
    if (page.execIndex >= 0) page.execIndex--;
    Shift(page, -1);
    if (execFunc && slotChangeFunc) slotChangeFunc(page.index + 1, page.index, swapIndex, nameOf(page.childs));
}

void CSUIElementViewGrid_Repeat::DeleteElement(int index, bool execFunc) {
    if (index < 0 || index >= maxCount) return;
    CullPageInfo *freed = nullptr, *last = nullptr;
    int lowest = maxCount;
    for (auto& page : pages) {
        if (page.status == STATUS::NONE) continue;
        if (page.index == index) freed = &page;
        if (!last || page.index > last->index) last = &page;
        lowest = std::min(lowest, page.index);
    }
    deleteElement();
    const bool hasMore = elementCount < maxCount; // there are more entries than pages

    if (freed) {
        const int end = last->index;
        if (execFunc && slotDeleteFunc) slotDeleteFunc(end);
        for (auto& page : pages)
            if (page.status != STATUS::NONE && page.index > index && &page != last) Step(page, index, execFunc);
        // The freed page moves behind the last page or, if the list has no entry left there, before the first page.
        const int next = end < maxCount || !hasMore ? end : lowest - 1;
        Shift(*freed, next - freed->index);
        freed->index = next;
        freed->execIndex = last->execIndex;
        freed->Show(false);
        freed->status = hasMore && next >= 0 ? STATUS::INIT : STATUS::NONE;
        if (last != freed) {
            Step(*last, index, execFunc);
            if (execFunc && slotChangeFunc) slotChangeFunc(index, freed->index, index, nameOf(freed->childs));
        }
        if (freed->status == STATUS::NONE) freed->index = -1;
    } else {
        for (auto& page : pages)
            if (page.status != STATUS::NONE && page.index > index) Step(page, index, execFunc);
    }
    SetScrollLength();
    UpdateViews();
}

REGISTER(CSUIElementViewGrid_Repeat, CSUIElementView_Repeat) { FIELDS(column, width, height, countPerPage); }

} // namespace game
