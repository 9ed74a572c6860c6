#include "client/items/RuneTypeInfoSlot.h"

#include "client/records/RuneInformation.h"
#include "engine/widgets/Set.h"

namespace game {

void RuneTypeInfoSlot::Initialize(RUNE_TYPE type) {
    RuneInformation rune;
    rune.itemType = type;
    setSprite(TypeIcon, rune.TYPE_ICON_PATH());
    setText(TypeLabel, rune.RUNE_TYPE_NAME());
    setText(TypeDescLabel, rune.RUNE_TYPE_DESC());
}

REGISTER(RuneTypeInfoSlot, Component) { FIELDS(TypeIcon, TypeLabel, TypeDescLabel); }

} // namespace game
