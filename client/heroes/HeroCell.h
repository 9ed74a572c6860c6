#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class HeroSlot;

// A cell of a hero list. Shows a hero's card, an empty slot, a button to buy slots, or nothing.
class HeroCell : public Component {
public:
    Ref<HeroSlot> heroSlot;
    Ref<HeroSlot> heroSlotForFriend; // the card for lent heroes; null: heroSlot shows them, too
    Ref<Object> emptyBase;           // an empty slot, for one more hero
    Ref<Object> slotLock;            // a button to buy more slots; receives the message "Initialize" when it appears

    void Show(const Object* part); // shows this part and hides the others; null: hides all
};

} // namespace game
