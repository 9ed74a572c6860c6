#include "client/battle_ui/result/LootItemSlot.h"

#include "engine/widgets/Set.h"

namespace game {

void LootItemSlot::SetThumnail(Ref<engine::Texture> picture) { setTexture(Texture, picture); }

REGISTER(LootItemSlot, Component) {
    FIELDS(Texture);
    OPERATIONS(SetThumnail);
}

} // namespace game
