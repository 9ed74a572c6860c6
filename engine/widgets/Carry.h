#pragma once

#include "engine/core/Object.h"

namespace engine {

// Lets the player drag its object onto another one. When a finger has held the object for a short time, a copy of the
// object follows the finger. The object on which the copy is dropped gets OnDrop(Object*), see Touches.h. A finger that
// moves earlier scrolls the list around the object instead.
//
//     [Hero]  use=theme/Card : HeroSlot : Carry                 in a list
//     [Place]  use=theme/Card : PartyPlace                      with void OnDrop(HeroSlot* hero)
class Carry : public Component {
public:
    float seconds = 0.25f; // how long to hold the object, in real time
    Ref<Object> picture; // the object that is copied; null: the object of this component

    void OnPress(bool down);
    void onFrame() override;
    void onDisabled() override { OnPress(false); }

private:
    void pickUp();
    void follow();
    bool pressed = false;
    double since = 0;
    Ref<Object> copy;
};

} // namespace engine
