#pragma once

#include "engine/core/Object.h"

namespace engine {

// Lets the player drag an object onto another one. When the player has held the object for a moment, a copy of it
// follows the finger. The object on which the copy is dropped gets the message OnDrop with the dragged object or, as in
// this example, with one of its components:
//
//     [Hero]  use=theme/Card : HeroSlot : Carry                 in a list
//     [Place]  use=theme/Card : PartyPlace                      with void OnDrop(HeroSlot* hero)
class Carry : public Component {
public:
    float seconds = 0.25f; // real time from the press until the copy appears; until then, the finger can scroll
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
