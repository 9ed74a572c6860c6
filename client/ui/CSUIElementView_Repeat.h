#pragma once

#include <functional>
#include <string>

#include "client/ui/CSUIElementView.h"
#include "engine/base/Vector.h"

namespace engine {
class Panel;
}

namespace game {

// Needs only a few objects, called pages, to show a long list. When a page scrolls far out of view, it moves to the
// other end of the pages and shows another entry. CSUIElementViewGrid_Repeat builds the pages.
//
// Each page has a status: NONE, not in use; INIT, to be filled when it comes into view; VISIBLE; HIDE, out of view.
class CSUIElementView_Repeat : public CSUIElementView {
public:
    GRID_TYPE gridType = GRID_TYPE::VERTICAL; // VERTICAL: entries run downwards; HORIZON: to the right

    // Fills a page with entry `index`. `beforeIndex` is the entry with which the page was filled before, or -1.
    // Returning false hides the page until the view scrolls.
    using SetDataSlot = std::function<bool(const std::vector<Ref<Object>>& childs, int index, int beforeIndex)>;
    // Called after entry `swapIndex` was deleted, for each page whose index has changed from `beforeIndex` to
    // `changeIndex`. `name` is the name of the page's object.
    using SetSlotChange = std::function<void(int beforeIndex, int changeIndex, int swapIndex, const std::string& name)>;
    // Called when the entry of a page is deleted. Oddly, `index` is not this entry, but the last entry that any page
    // showed before.
    using SetSlotDelete = std::function<void(int index)>;
    void InitDelegate(SetDataSlot fill, SetSlotChange change = {}, SetSlotDelete deleted = {});

    // `page` is an index in `pages`. Invalid indices are ignored.
    void SetElement(int page, bool show);
    void SetElementType(int page, STATUS status);
    void SetElementInfo(int max, int elementCount, float elementSize);
    void UpdateViews(); // moves, fills, shows and hides pages; call it when all pages exist

    virtual void OnMove(Panel* panel) { UpdateViews(); }
    void ApplyBounds() override;
    void OnSizeChange() override;
    void onStarted() override;
    void onFrame() override {} // nothing to do: scrolling runs UpdateViews

    using CSUIElementView::STATUS;

protected:
    bool isVertical() const { return gridType == GRID_TYPE::VERTICAL; }
    void Shift(CullPageInfo& page, int entries); // moves the page's object, but does not change `page.index`
    void Fill(CullPageInfo& page);
    void SetScrollLength();
    void deleteElement();

    int maxCount = 0; // number of entries in the list
    int elementCount = 0; // number of pages in use
    float elementSize = 0;
    SetDataSlot eventFunc;
    SetSlotChange slotChangeFunc;
    SetSlotDelete slotDeleteFunc;

private:
    const Object& space() const; // the object in whose coordinates the pages are placed
    void SetSplit(Vector3 centre); // moves pages that are far from `centre` to the other end
};

} // namespace game
