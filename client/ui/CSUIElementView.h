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

// A scrolling list. The entries are grouped into pages, and only pages inside the visible area are active: this keeps
// long lists fast.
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

    // Set by the object's template.
    float offsetX = 0, offsetY = 0; // position of the first entry; offsetY counts downwards
    Ref<ScrollView> scrollView;
    Ref<Widget> widgetForScroll; // is resized to enclose all entries, which limits how far the view scrolls
    Ref<Anchors> sheet;          // background of the list; its left and lower edges move to fit the entries

    void Initialize() { Clear(); }
    void Clear();
    void BeginPage();
    void EndPage();
    void AddChild(Object& child);                                   // puts an entry at the current position
    void AddChild(const std::vector<Object*>& childs, float width); // adds a row of entries that are `width` apart
    void AddWidth(float width) { currentWidth += width; }
    void AddHeight(float height) { currentHeight -= height; }
    float GetCurrentWidth() const { return currentWidth; }
    float GetCurrentHeight() const { return currentHeight; }   // negative, since y grows upwards
    virtual void ApplyBounds();                                // measures the pages; call it after adding all entries
    void RemoveItem(Object& item);                             // call it before an entry is hidden or destroyed

    virtual void OnSizeChange() { ApplyBounds(); }
    void onFrame() override {
        CullPages();
        FitSheet();
    }
    void onDisabled() override; // undoes the changes to `sheet`

protected:
    MEMBER_ENUM(STATUS, NONE, VISIBLE, HIDE, INIT) // INIT: in use, but not filled yet

    struct CullPageInfo {
        std::vector<Ref<Object>> childs;
        Rect place; // bounds of all children; width 0: no child has a visible widget
        STATUS status = STATUS::NONE;
        int index = -1;     // in CSUIElementView_Repeat: the entry that the page shall show
        int execIndex = -1; // in CSUIElementView_Repeat: the entry that the page was last filled with

        void Show(bool on);
        void Measure(const Object& space);
    };
    // Adds the cells in rows (VERTICAL) or columns (HORIZON) of `column` cells each. `countPerPage` must be a multiple
    // of `column`.
    void AddGrid(const std::vector<Object*>& cells, GRID_TYPE type, int column, float width, float height,
                 int countPerPage);

    std::vector<CullPageInfo> pages;

private:
    void CullPages();
    void FitSheet();

    float currentWidth = 0, currentHeight = 0;
    std::optional<Vector2> sheetCorner; // original offsets of the left and lower edges of `sheet`
    CullPageInfo currentPageInfo;
    bool building = false;
};

} // namespace game
