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

} // namespace game
