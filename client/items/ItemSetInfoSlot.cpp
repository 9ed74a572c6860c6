#include "client/items/ItemSetInfoSlot.h"

#include "client/data/MemberText.h"
#include "client/items/ItemSetText.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

void ItemSetInfoSlot::Initialize(ITEM_SET set) {
    if (set == ITEM_SET::NONE) return;
    for (auto& icon : setIcon) {
        if (!icon) continue;
        const std::string name(icon->object().name());
        icon->object().show(name.substr(name.find('_') + 1) == enumText(set));
    }
    setText(setLabel, memberText<"Text_Item_ITEMSET_">(set));
    if (setInfoLabel) setInfoLabel->text = ItemSetText(set);
}

REGISTER(ItemSetInfoSlot, Component) { FIELDS(setIcon, setLabel, setInfoLabel); }

} // namespace game
