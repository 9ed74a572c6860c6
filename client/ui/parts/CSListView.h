#pragma once

#include <vector>

#include "client/Game.h"
#include "client/ui/parts/CSEmptyGrid.h"

namespace engine {
class ScrollView;
}

namespace game {

// Gives a CSListView the number of its entries, and fills its rows.
class CListDocInterface {
public:
    virtual ~CListDocInterface() = default;
    virtual int GetObjectCount() = 0;
    virtual void OnShowObject(int idx, Object& showObject) = 0; // fills a row; called every frame for each visible row
};

// A list of any length with row objects only for the visible part.
class CSListView : public Component {
public:
    // Set by the object's template.
    Ref<Widget> backScroll; // is set to the height of the whole list, which limits how far it scrolls
    Ref<Object> baseObject; // copied for each row, but never shown itself
    Ref<CSEmptyGrid> grid;
    Ref<ScrollView> scrollView;

    void SetDoc(CListDocInterface* doc) { this->doc = doc; } // null: the list does nothing
    // true destroys the rows, false keeps them for reuse. Call Clear before the entries are replaced.
    void Clear(bool bDestroyAll);
    void Reposition(); // sets the height of backScroll
    void RefreshInfo(int idx); // fills the row of this entry again, if the entry is in view
    int Rows() const { return static_cast<int>(rows.size()); } // row objects, free ones included

    void onFrame() override;

private:
    struct SlotInfo {
        Ref<Object> slot;
        int viewIdx = -1; // index of the entry that the row shows; -1: the row is free
    };
    SlotInfo& RowFor(int idx);

    CListDocInterface* doc = nullptr;
    std::vector<SlotInfo> rows;
};

} // namespace game
