#include "client/items/CommonItemPopup.h"

#include "client/data/Items.h"
#include "client/items/ItemSlot.h"

namespace game {

void CommonItemPopup::Initialize(const Shared<NewItemInformation>& item) {
    itemSlot->Initialize(item);
    PlayTweens();
}

void CommonItemPopup::Initialize(const CItemDefine& kind) {
    auto item = make<NewItemInformation>();
    item->star_rate = kind.StarRate;
    item->grade = kind.Grade;
    item->itemType = kind.ItemType;
    item->set_type = kind.SetType;
    Initialize(item);
}

REGISTER(CommonItemPopup, InfoPopup) {
    FIELDS(itemSlot);
    OVERLOAD(Initialize, void, const Shared<NewItemInformation>&);
}

} // namespace game
