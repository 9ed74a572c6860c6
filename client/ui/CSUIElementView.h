#pragma once

#include <optional>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Rect.h"

namespace engine {
class Anchors;
class ScrollView;
class Widget;
} // namespace engine

namespace game {

// Keeps long lists cheap. The entries are grouped into pages, and only pages inside the visible area are active.
//
//     view->Initialize();
//     for (each row) {
//         view->BeginPage();
//         view->AddChild(objects, width);
//         view->AddHeight(height);
//         view->EndPage();
//     }
//     view->ApplyBounds();
class CSUIElementView : public Component {
public:
    MEMBER_ENUM(GRID_TYPE, HORIZON, VERTICAL)

    // Filled by templates.
    float offsetX = 0, offsetY = 0; // of the first entry; offsetY counts downwards
    Ref<ScrollView> scrollView;
    Ref<Widget> widgetForScroll; // gets the size of all entries, which is how far the view scrolls
    Ref<Anchors> sheet;          // behind the list, at the right: is only as large as the entries need

    void Initialize() { Clear(); }
    void Clear();
    void BeginPage();
    void EndPage();
    void AddChild(Object& child);                                   // at the running position
    void AddChild(const std::vector<Object*>& childs, float width); // side by side; the running position stays
    void AddWidth(float width) { currentWidth += width; }
    void AddHeight(float height) { currentHeight -= height; }
    float GetCurrentWidth() const { return currentWidth; }
    float GetCurrentHeight() const { return currentHeight; }   // negative: y grows upwards
    virtual void ApplyBounds();                                // measures the pages
    void RemoveItem(Object& item);                             // call it before an entry is hidden or destroyed

    virtual void OnSizeChange() { ApplyBounds(); }
    void onFrame() override {
        CullPages();
        FitSheet();
    }
    void onDisabled() override; // gives the sheet back whole

protected:
    MEMBER_ENUM(STATUS, NONE, VISIBLE, HIDE, INIT) // INIT: in use, but not filled yet

    struct CullPageInfo {
        std::vector<Ref<Object>> childs;
        Rect place; // of all children; width 0: there is nothing to see
        STATUS status = STATUS::NONE;
        int index = -1;     // CSUIElementView_Repeat: the entry that the page stands for,
        int execIndex = -1; // and the entry that it was filled with last

        void Show(bool on);
        void Measure(const Object& space);
    };
    // Places cells in lines of `column` cells: columns for HORIZON, rows for VERTICAL. `countPerPage` is a multiple of
    // `column`.
    void AddGrid(const std::vector<Object*>& cells, GRID_TYPE type, int column, float width, float height,
                 int countPerPage);

    std::vector<CullPageInfo> pages;

private:
    void CullPages();
    void FitSheet();

    float currentWidth = 0, currentHeight = 0;
    std::optional<Vector2> sheetCorner; // the left and lower edge of the whole sheet
    CullPageInfo currentPageInfo;
    bool building = false;
};

} // namespace game
