#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Error.h"
#include "engine/widgets/Widget.h"

namespace engine {

class ScrollView;

// A list of any length in a scroll view. It makes objects only for the rows that are visible and reuses them while the
// player scrolls:
//
//     rows->show<FriendRow>(friends);                 calls row.Initialize(friends[index]) for each visible row
//     rows->show<FriendRow>(friends, [this](FriendRow& row, const Friend& entry) { ... });
//
// A row is reused for other entries, so whatever fills it must set every widget each time.
class RowList : public Widget {
public:
    RowList() { pivot = Pivot::Top; } // grows downwards: its first row stays where it is

    Ref<Object> row; // the source of all rows; hidden
    int rowHeight = 100;
    int perLine = 1; // rows side by side; 0: as many as the panel has room for
    int cellWidth = 0;
    Ref<Object> nothing; // a word for a list that was filled and has no entry

    // Shows the entries from the first one on. The list keeps its own copy of them; fill gets the component Slot of each
    // row and its entry.
    template <class Slot, class Entry, class F>
    void show(std::vector<Entry> entries, F fillRow);
    template <class Slot, class Entry>
    void show(std::vector<Entry> entries) {
        show<Slot>(std::move(entries), [](Slot& slot, const Entry& entry) { slot.Initialize(entry); });
    }

    // The same for entries that are kept elsewhere. setCount keeps the scroll position.
    std::function<void(int index, Object& row)> fill;
    void setCount(int count);
    int count() const { return count_; }
    void refresh(); // fills all visible rows again
    void scrollTo(int index); // moves the row to the upper edge
    void scrollToStart();
    Object* rowAt(int index) const; // null while the row is not visible
    int columns() const; // rows side by side at present
    int builtRows() const { return static_cast<int>(rows.size()); }

    Vector2 contentSize() const override;
    void onLateFrame() override;

    struct Row {
        Ref<Object> object;
        int index = -1;
        bool isFilled = false;
    };
    std::vector<Row> rows; // in the order in which they were made

private:
    Vector3 placeOf(int index) const;
    void showVisible();
    int count_ = 0;
    int shownColumns = 0;
    int passes = 0; // of showVisible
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
    setCount(size);
    scrollToStart();
}

} // namespace engine
