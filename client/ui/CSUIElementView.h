#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Rect.h"

namespace engine {
class ScrollView;
class Widget;
} // namespace engine

namespace game {

// Keeps long lists cheap: their entries belong to pages, and only pages in sight are shown. A screen builds them so:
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
    // Filled by templates.
    float offsetX = 0, offsetY = 0; // of the first entry
    Ref<ScrollView> scrollView;
    Ref<Widget> widgetForScroll; // becomes as large as all entries, so that one can scroll through them

    void Initialize() { Clear(); }
    void Clear();
    void BeginPage();
    void EndPage();
    void AddChild(Object& child);                                   // at the place where it has got to
    void AddChild(const std::vector<Object*>& childs, float width); // side by side
    void AddWidth(float width) { currentWidth += width; }
    void AddHeight(float height) { currentHeight -= height; }
    float GetCurrentWidth() const { return currentWidth; }
    float GetCurrentHeight() const { return currentHeight; }
    void ApplyBounds(); // measures what was built
    void RemoveItem(Object& item); // before it is hidden or destroyed

    void OnSizeChange() { ApplyBounds(); }
    void onFrame() override { UpdateViews(); }

protected:
    struct CullPageInfo {
        std::vector<Ref<Object>> childs;
        Rect place; // in units of the scroll view
        enum class Status { None, Visible, Hidden } status = Status::None;
        void Show(bool on);
    };
    std::vector<CullPageInfo> pages;

private:
    void UpdateViews();

    float currentWidth = 0, currentHeight = 0;
    bool building = false;
};

// Lays out all shown children of its widget as a grid, a page for so many of them.
class CSUIElementViewGrid : public CSUIElementView {
public:
    MEMBER_ENUM(GRID_TYPE, HORIZON, VERTICAL) // fills columns, or rows

    GRID_TYPE gridType = GRID_TYPE::VERTICAL;
    int column = 1; // cells in a column or row
    float width = 100, height = 100;
    int countPerPage = 1; // a multiple of column

    void Reposition();
};

// A grid that gives its cells to containers, so many to each; only containers in sight are shown.
class CSUIElementView_Split : public Component {
public:
    MEMBER_ENUM(GRID_TYPE, HORIZON, VERTICAL) // fills rows to the right, each below the last; or columns upwards

    // Filled by templates.
    GRID_TYPE gridType = GRID_TYPE::HORIZON;
    float offsetX = 0, offsetY = 0; // of the first entry
    float width = 100, height = 100;
    int column = 1;       // cells in a row or column
    int countPerPage = 1; // cells in a container
    Ref<ScrollView> scrollView;
    std::vector<Ref<Widget>> splits; // the containers; the last one takes all that the others have no room for

    void Initialize() { Clear(); }
    void Clear();
    void AddChild(Object& child);
    void AddWidth(float width) { currentWidth += width; }
    void AddHeight(float height) { currentHeight -= height; }
    void RemoveItem(Object& item); // before it is hidden or destroyed
    void Reposition();             // closes the gaps

    void onFrame() override;

private:
    std::vector<Ref<Object>> cells;
    size_t cols = 0; // places that were given, also to cells that have gone
    float currentWidth = 0, currentHeight = 0;
};

// Copies of one object that are lent and come back.
class CSUIElementPool : public Component {
public:
    Ref<Object> object_base;

    Object& GetObject(); // hidden
    void Release(Object& object);

private:
    std::vector<Ref<Object>> object_pools, used_object;
    int amount_of_pools = 200; // the number in the name of the next one
};

} // namespace game
