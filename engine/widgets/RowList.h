#pragma once

#include <functional>
#include <vector>

#include "engine/widgets/Widget.h"

namespace engine {

class ScrollView;

// A list of any length in a scroll view that only has objects for the rows that are seen. Rows that leave
// come back as others:
//
//     list->fill = [this](int index, Object& row) { row.component<FriendSlot>()->Show(friends[index]); };
//
//     list->setCount(friends.size());
class RowList : public Widget {
public:
    Ref<Object> row; // what the rows are made from; it is hidden
    int rowHeight = 100;
    int perLine = 1; // cells side by side
    int cellWidth = 0;

    std::function<void(int index, Object& row)> fill;
    void setCount(int count); // all that is seen is filled anew
    int count() const { return count_; }
    void refresh();                 // fills what is seen anew
    void scrollTo(int index);       // to the upper edge
    Object* rowAt(int index) const; // none when it is not seen
    int builtRows() const { return static_cast<int>(rows.size()); }

    Vector2 contentSize() const override;
    void onLateFrame() override;

    struct Row {
        Ref<Object> object;
        int index = -1;
        bool isFilled = false;
    };
    std::vector<Row> rows; // as they are built

private:
    Vector3 placeOf(int index) const;
    void showSeen();
    int count_ = 0;
};

} // namespace engine
