#pragma once

#include <functional>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ScrollView;
class Widget;
} // namespace engine

namespace game {

// A long list in a few slots, which are the children of its widget. A slot that was scrolled far out of sight comes back
// at the other end with another entry.
class CSUIElementViewGrid_Repeat : public Component {
public:
    MEMBER_ENUM(GRID_TYPE, HORIZON, VERTICAL) // entries go to the right, or down

    // Filled by templates.
    GRID_TYPE gridType = GRID_TYPE::VERTICAL;
    float width = 100, height = 100; // of an entry
    Ref<ScrollView> scrollView;
    Ref<Widget> widgetForScroll; // becomes as long as the whole list

    // Fills a slot with an entry; false hides it. before is the entry that it showed, or -1.
    using SetDataSlot = std::function<bool(Object& slot, int index, int before)>;
    // A slot holds another entry after one was deleted; it shows the same as before.
    using SetSlotChange = std::function<void(Object& slot, int beforeIndex, int changeIndex)>;
    void InitDelegate(SetDataSlot fill, SetSlotChange change = {});

    void InitChild(int dataCount);
    void DeleteElement(int index); // after it has gone from the data
    void UpdateViews();

    void onFrame() override { UpdateViews(); }

private:
    struct Slot {
        Ref<Object> object;
        int index = -1; // -1: there is no entry for it
        int execIndex = -1; // that it was filled with
        bool shows = false; // what it was filled with
    };
    bool down() const { return gridType == GRID_TYPE::VERTICAL; }
    float pitch() const { return down() ? height : width; }
    void Place(Slot& slot);
    void Resize();

    std::vector<Slot> slots;
    int maxCount = 0;
    SetDataSlot eventFunc;
    SetSlotChange slotChangeFunc;
};

} // namespace game
