#include "client/story/tutorial/ListedThing.h"

#include <algorithm>

#include "client/heroes/HeroSlot.h"
#include "client/items/ItemSlot.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Sprite.h"

namespace game {

static bool shows(const SlotBase& card, std::string_view thing) {
    if (card.isEmpty() || thing.empty()) return !card.isEmpty();
    if (const auto* hero = dynamic_cast<const HeroSlot*>(&card))
        return std::to_string(hero->GetCharacterInformation()->vnum) == thing;
    const auto* item = dynamic_cast<const ItemSlot*>(&card);
    return item && enumText(item->CurrentInfo()->itemType) == thing;
}

static bool isChosen(const SlotBase& card) {
    return std::ranges::any_of(card.selectMarkers, [](auto& marker) { return marker && marker->object().isShown(); });
}

Object* rowWith(std::string_view thing, const Object& rows) {
    const RowList* list = rows.component<RowList>();
    Object* chosen = nullptr;
    for (int i = 0; list && i < list->count(); i++) {
        Object* row = list->rowAt(i);
        const SlotBase* card = row ? row->below<SlotBase>() : nullptr;
        if (!card || !shows(*card, thing)) continue;
        if (!isChosen(*card)) return row;
        if (!chosen) chosen = row;
    }
    return chosen;
}

} // namespace game
