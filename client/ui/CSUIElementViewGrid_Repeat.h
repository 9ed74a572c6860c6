#pragma once

#include "client/ui/CSUIElementView_Repeat.h"

namespace game {

// Makes a page of CSUIElementView_Repeat from each child of `widgetForScroll`. Example for 15 children:
//
//     view->InitDelegate(fill, change); // fill(...) shows an entry on a page
//     view->InitChild(count, std::min(15, count));
//     for (int i = 0; i < 15; i++) {
//         view->SetElementType(i, i < count ? STATUS::INIT : STATUS::NONE);
//         if (i >= count) view->SetElement(i, false); // hides a page that is not needed
//     }
//     view->scrollView->ResetPosition();
//     view->UpdateViews();
class CSUIElementViewGrid_Repeat : public CSUIElementView_Repeat {
public:
    // Set by the object's template.
    int column = 1;
    float width = 100, height = 100; // size of an entry
    int countPerPage = 1;

    // Shows a list of `dataCount` entries. Its pages are the `elementCount` children of `widgetForScroll`.
    void InitChild(int dataCount, int elementCount);
    // Removes an entry that the caller has already removed from the data. execFunc: whether to call the change and
    // delete callbacks.
    void DeleteElement(int index, bool execFunc);
    void Reposition(int dataCount); // removes all pages: the list stays empty until InitChild is called

private:
    float pitch() const { return isVertical() ? height : width; }
    void Step(CullPageInfo& page, int swapIndex, bool execFunc); // moves a page one entry towards the start
};

} // namespace game
