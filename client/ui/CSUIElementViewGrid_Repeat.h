#pragma once

#include "client/ui/CSUIElementView_Repeat.h"

namespace game {

// Builds the pages of CSUIElementView_Repeat from the children of `widgetForScroll`, and deletes entries. For example:
//
//     view->InitDelegate(fill, change);
//     view->InitChild(count, std::min(15, count));
//     for (int i = 0; i < 15; i++) {
//         view->SetElementType(i, i < count ? STATUS::INIT : STATUS::NONE);
//         if (i >= count) view->SetElement(i, false);
//     }
//     view->scrollView->ResetPosition();
//     view->UpdateViews();
class CSUIElementViewGrid_Repeat : public CSUIElementView_Repeat {
public:
    // Set by the object's template.
    int column = 1;
    float width = 100, height = 100; // size of an entry
    int countPerPage = 1;

    void InitChild(int dataCount, int elementCount); // shows `dataCount` entries with `elementCount` pages
    // Removes an entry that the caller has already removed from the data. execFunc: whether to call the change and
    // delete callbacks.
    void DeleteElement(int index, bool execFunc);
    void Reposition(int dataCount); // removes all pages and makes the list long enough for this many entries

private:
    float pitch() const { return isVertical() ? height : width; }
    void Step(CullPageInfo& page, int swapIndex, bool execFunc); // moves a page one entry towards the start
};

} // namespace game
