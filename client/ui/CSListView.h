#pragma once

#include <vector>

#include "client/Game.h"
#include "client/ui/CSEmptyGrid.h"

namespace engine {
class ScrollView;
}

namespace game {

// What a list shows. Whoever owns the entries fills their rows.
class CListDocInterface {
public:
    virtual ~CListDocInterface() = default;
    virtual int GetObjectCount() = 0;
    virtual void OnShowObject(int idx, Object& showObject) = 0; // in every frame, for each row that is seen
};

// A long list with objects only for what is seen.
class CSListView : public Component {
public:
    // Filled by templates.
    Ref<Widget> backScroll; // grows with the list, so that one can scroll through all of it
    Ref<Object> baseObject; // what rows are made from; it is hidden
    Ref<CSEmptyGrid> grid;
    Ref<ScrollView> scrollView;

    void SetDoc(CListDocInterface* doc) { this->doc = doc; } // none: it rests
    void Clear(bool bDestroyAll);                            // before other entries come
    void Reposition();
    void RefreshInfo(int idx);
    int Rows() const { return static_cast<int>(rows.size()); } // that were made

    void onFrame() override;

private:
    struct SlotInfo {
        Ref<Object> slot;
        int viewIdx = -1; // none: it is free
    };
    SlotInfo& RowFor(int idx);

    CListDocInterface* doc = nullptr;
    std::vector<SlotInfo> rows;
};

} // namespace game
