#include "client/items/ItemInfoScript.h"

#include "client/items/ItemSlot.h"
#include "engine/core/Object.h"

namespace game {

void ItemInfoScript::Open(const Shared<NewItemInformation>& item) {
    object().show();
    object().below<ItemSlot>()->Initialize(item);
    ResetPosition();
}

REGISTER(ItemInfoScript, BaseInfoScript) { OPERATIONS(Open); }

} // namespace game
