#include "client/items/GrinderSlot.h"

#include "client/assets/LoadFaceIcons.h"
#include "client/presentation/UtilScene.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void GrinderSlot::Initialize(const Shared<BaseInformation>& arg) {
    myInfo = std::dynamic_pointer_cast<GrinderInformation>(arg);
    ShowSelectMarker(false);
    UID = myInfo ? myInfo->id : 0;
    setEnabled(portrait, myInfo != nullptr);
    setTexture(portrait, nullptr);
    setText(displayName, myInfo ? myInfo->GRINDER_NAME() : "");
    SetItemLock(myInfo && myInfo->is_lock);
    setShown(newSprite, myInfo && myInfo->bNewItem);
    if (!myInfo) {
        setEnabled(star, false);
        setEnabled(level, false);
    }
    onFrame();
}
void GrinderSlot::Initialize(const GrinderSlot* slot) { Initialize(slot ? slot->myInfo : Shared<BaseInformation>()); }

void GrinderSlot::SetItemLock(bool bActive) { setShown(itemLock, bActive); }
void GrinderSlot::OnClose() { object().hide(); }

void GrinderSlot::OnItemPopup() {
    if (!itemPopupPrefab || !UtilFunctions::GetUIRoot()) return;
    Object* popup = UtilFunctions::MakeClone(itemPopupPrefab.get(), true);
    popup->show();
    UtilFunctions::SetParent(*popup, *UtilFunctions::GetUIRoot());
}

// Tries again to set the icon, which may still have been loading.
void GrinderSlot::onFrame() {
    if (myInfo && portrait && !portrait->texture && myInfo->grinder_id() != 0)
        portrait->texture = LoadFaceIcons().GetIcon(myInfo->IconPath());
}

REGISTER(GrinderSlot, SlotBase) {
    FIELDS(itemLock, newSprite, itemPopupPrefab);
    OPERATIONS(OnClose, OnItemPopup);
}

} // namespace game
