#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ScrollView;
class Widget;
} // namespace engine

namespace game {

// A grid whose cells are distributed among containers. Only containers inside the visible area are active.
class CSUIElementView_Split : public Component {
public:
    // HORIZON fills rows from the left, each below the last. VERTICAL fills columns upwards, each right of the last.
    MEMBER_ENUM(GRID_TYPE, HORIZON, VERTICAL)

    // Set by the object's template.
    GRID_TYPE gridType = GRID_TYPE::HORIZON;
    float offsetX = 0, offsetY = 0; // position of the first entry
    float width = 100, height = 100;
    int column = 1; // cells in each row, or in each column if gridType is VERTICAL
    int countPerPage = 1; // cells in a container
    Ref<ScrollView> scrollView;
    std::vector<Ref<Widget>> splits; // the containers; the last one takes all further cells

    void Initialize() { Clear(); }
    void Clear();
    void AddChild(Object& child);
    void AddWidth(float width) { currentWidth += width; }
    void AddHeight(float height) { currentHeight -= height; }
    void RemoveItem(Object& item); // call it before an entry is hidden or destroyed
    void Reposition(); // closes the gaps that removed entries left

    void onFrame() override;

private:
    std::vector<Ref<Object>> cells;
    size_t cols = 0; // entries placed since Clear, removed ones included
    float currentWidth = 0, currentHeight = 0;
};

} // namespace game
