#include "client/heroes/HeroCell.h"

#include "client/heroes/HeroSlot.h"
#include "engine/core/Object.h"

namespace game {

void HeroCell::Show(const Object* part) {
    auto show = [&](Object* each) {
        if (each && each->isShown() != (each == part)) each->show(each == part);
    };
    const bool offered = slotLock && slotLock->isShown();
    show(heroSlot ? &heroSlot->object() : nullptr);
    show(heroSlotForFriend ? &heroSlotForFriend->object() : nullptr);
    show(emptyBase.get());
    show(slotLock.get());
    if (slotLock && part == slotLock.get() && !offered) slotLock->send("Initialize", Receiver::Optional);
}

REGISTER(HeroCell, Component) { FIELDS(heroSlot, heroSlotForFriend, emptyBase, slotLock); }

} // namespace game
