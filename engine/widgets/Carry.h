#pragma once

#include "engine/core/Object.h"

namespace engine {

// Lets the player drag its object onto another one. After a short hold a copy follows the finger; the object where it is
// dropped gets OnDrop(Object*), see Touches.h. A finger that moves earlier still scrolls the list around it.
//
//     [Hero]  use=theme/Card : HeroSlot : Carry                 in a list
//     [Place]  use=theme/Card : PartyPlace                      with void OnDrop(HeroSlot* hero)
class Carry : public Component {
public:
    float seconds = 0.25f; // to hold, in real time
    Ref<Object> picture; // the object that is copied; null: its own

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
