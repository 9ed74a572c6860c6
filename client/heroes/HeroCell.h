#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class HeroSlot;

// A place of a hero list: one of its parts is shown.
class HeroCell : public Component {
public:
    Ref<HeroSlot> heroSlot;
    Ref<HeroSlot> heroSlotForFriend; // null: heroSlot shows the heroes of friends too
    Ref<Object> emptyBase;           // a place that the player has and does not use
    Ref<Object> slotLock;            // sells more places; gets "Initialize" when it appears

    void Show(const Object* part); // null: nothing
};

} // namespace game
