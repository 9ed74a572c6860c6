#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Error.h"
#include "engine/widgets/Widget.h"

namespace engine {

class ScrollView;

// A list of any length in a scroll view. It has objects only for the visible rows, and reuses them during scrolling:
//
//     rows->show<FriendRow>(friends);                 calls row.Initialize(friends[index]) for each visible row
//     rows->show<FriendRow>(friends, [this](FriendRow& row, const Friend& entry) { ... });
//
// Rows are reused for other entries, so the function that fills a row must set every widget each time.
class RowList : public Widget {
public:
    RowList() { pivot = Pivot::Top; } // the list grows downwards, and the first row stays where it is

    Ref<Object> row; // hidden, and copied for each visible row
    int rowHeight = 100;
    int perLine = 1; // entries in a line; 0: as many as the panel has room for
    int cellWidth = 0;
    Ref<Object> nothing; // shown if there are no entries, for example "No friends yet"

    // Shows the entries, scrolled to the first one. The list keeps a copy of them. fillRow gets the component Slot of a
    // row and the entry to show in this row.
    template <class Slot, class Entry, class F>
    void show(std::vector<Entry> entries, F fillRow);
    template <class Slot, class Entry>
    void show(std::vector<Entry> entries) {
        show<Slot>(std::move(entries), [](Slot& slot, const Entry& entry) { slot.Initialize(entry); });
    }

    // An alternative to show(): set `fill`, which writes an entry into a row, and call setCount(). This keeps the
    // scroll position.
    std::function<void(int index, Object& row)> fill;
    void setCount(int count);
    int count() const { return count_; }
    void refresh(); // fills all visible rows again
    void scrollTo(int index); // moves the row to the upper edge
    void scrollToStart();
    Object* rowAt(int index) const; // null while the row is not visible
    int columns() const;
    int builtRows() const { return static_cast<int>(rows.size()); }

    Vector2 contentSize() const override;
    void onLateFrame() override;

    struct Row {
        Ref<Object> object;
        int index = -1;
        bool isFilled = false;
    };
    std::vector<Row> rows; // in the order in which they were created

private:
    void showOthers(int count); // shows `count` new entries and scrolls to the start
    Vector3 placeOf(int index) const;
    void showVisible();
    int count_ = 0;
    int shownColumns = 0;
    int passes = 0; // number of calls of showVisible
};

template <class Slot, class Entry, class F>
void RowList::show(std::vector<Entry> entries, F fillRow) {
    int size = static_cast<int>(entries.size());
    fill = [kept = std::make_shared<const std::vector<Entry>>(std::move(entries)),
            fillRow = std::move(fillRow)](int index, Object& object) {
        Slot* slot = object.below<Slot>(Hidden::Include);
        if (!slot) throw Error("The row of a list has no component that fits");
        fillRow(*slot, (*kept)[static_cast<size_t>(index)]);
    };
    showOthers(size);
}

} // namespace engine
