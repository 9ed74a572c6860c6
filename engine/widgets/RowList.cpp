#include "engine/widgets/RowList.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Number.h"
#include "engine/core/World.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Touches.h"

namespace engine {

int RowList::columns() const {
    if (perLine > 0 || cellWidth <= 0) return std::max(perLine, 1);
    const Panel* panel = object().above<Panel>();
    return panel ? std::max(static_cast<int>(panel->rect().width / static_cast<float>(cellWidth) + 0.01f), 1) : 1;
}

Vector2 RowList::contentSize() const {
    int line = columns(), lines = (count_ + line - 1) / line;
    return {static_cast<float>(line * cellWidth), static_cast<float>(lines * rowHeight)};
}

// Returns the middle of the cell in which an entry is shown.
Vector3 RowList::placeOf(int index) const {
    int line = columns(), across = index % line;
    Rect all = rect();
    return {all.x + (line > 1 ? (static_cast<float>(across) + 0.5f) * static_cast<float>(cellWidth) : all.width / 2),
            all.top() - (static_cast<float>(index / line) + 0.5f) * static_cast<float>(rowHeight), 0};
}

void RowList::setCount(int count) {
    if (count < count_) Touches::contentChanged(object()); // the next entry may have moved up under the finger
    count_ = std::max(count, 0);
    if (nothing) nothing->show(count_ == 0);
    refresh();
    if (ScrollView* view = object().above<ScrollView>()) view->settle();
}

void RowList::showOthers(int count) {
    Touches::contentChanged(object());
    setCount(count);
    scrollToStart();
}

void RowList::refresh() {
    for (Row& row : rows) row.isFilled = false;
    showVisible();
}

void RowList::scrollToStart() {
    if (ScrollView* view = object().above<ScrollView>()) view->ResetPosition();
    showVisible();
}

Object* RowList::rowAt(int index) const {
    for (const Row& row : rows)
        if (row.index == index && row.object && row.object->isShown()) return row.object.get();
    return nullptr;
}

void RowList::scrollTo(int index) {
    ScrollView* view = object().above<ScrollView>();
    if (!view) return;
    Panel& panel = view->panel();
    float upper = placeOf(std::clamp(index, 0, std::max(count_ - 1, 0))).y + static_cast<float>(rowHeight) / 2;
    float there = panel.transform().toLocal(transform().toWorld({0, upper, 0})).y;
    view->moveBy({0, panel.rect().top() - panel.clipSoftness.y - there});
    view->Restrict();
    showVisible();
}

void RowList::onLateFrame() { showVisible(); }

void RowList::showVisible() {
    const Panel* panel = object().above<Panel>();
    if (!row || !panel || rowHeight <= 0) return;
    row->hide();
    int pass = ++passes;
    Matrix toHere = between(panel->object(), object());
    Rect seen = panel->rect();
    int line = columns();
    if (std::exchange(shownColumns, line) != line)
        for (Row& row : rows) row.isFilled = false;
    auto linesAbove = [&](float y) { // number of lines above y, for example 2.5 in the middle of the third line
        float way = rect().top() - toHere.point({0, y, 0}).y;
        return std::clamp(way / static_cast<float>(rowHeight), 0.0f, static_cast<float>(count_));
    };
    int from = std::min(roundToInt(std::floor(linesAbove(seen.top()))) * line, count_);
    int to = std::clamp(roundToInt(std::ceil(linesAbove(seen.y))) * line, from, count_);

    std::erase_if(rows, [](const Row& row) { return !row.object; });
    auto isFree = [&](const Row& row) {
        return (row.index < from || row.index >= to) && !Touches::isPressed(*row.object);
    };
    for (int index = from; index < to; index++) {
        auto at = std::ranges::find(rows, index, &Row::index);
        if (at == rows.end()) at = std::ranges::find_if(rows, isFree);
        if (at == rows.end()) at = rows.insert(rows.end(), Row{clone(*row, object()), -1, false});
        if (at->index == index && at->isFilled) continue;
        at->index = index;
        at->isFilled = true;
        Ref<Object> shown = at->object;
        shown->transform().setLocalPosition(placeOf(index));
        shown->show();
        if (auto call = fill) call(index, *shown); // a copy: the call may replace `fill`
        if (pass != passes) return;                // `fill` has caused another pass, which has filled all rows
    }
    for (Row& row : rows) {
        if (!row.object || !isFree(row)) continue;
        row.object->hide();
        row.isFilled = false; // filled again when it becomes visible
    }
}

RECORD(RowList::Row) { FIELDS(object, index, isFilled); }
REGISTER(RowList, Widget) { FIELDS(row, rowHeight, perLine, cellWidth, nothing, rows); }

} // namespace engine
