#pragma once

#include "client/records/GrinderInformation.h"
#include "client/ui/SlotBase.h"

namespace game {

// A slot that shows a grinder, a stone that improves an item.
class GrinderSlot : public SlotBase {
public:
    // Set by templates; all are optional.
    Ref<Object> itemLock, newSprite;
    Ref<Object> itemPopupPrefab;

    void Initialize(const Shared<BaseInformation>& arg) override; // null empties the slot
    void Initialize(const GrinderSlot* slot); // shows the grinder of another slot
    const Shared<GrinderInformation>& CurrentInfo() const { return myInfo; }
    void SetItemLock(bool bActive);
    void OnClose();
    void OnItemPopup();

    void onFrame() override;

private:
    Shared<GrinderInformation> myInfo;
};

} // namespace game
