#pragma once

#include "engine/core/Object.h"

namespace engine {

// Lets the player drag an object onto another object. When the player has pressed the object for a moment, a copy of
// the object follows the finger. The object on which the copy is dropped gets the message OnDrop, for example:
//
//     void PartyPlace::OnDrop(HeroSlot* hero);     gets the HeroSlot component of the dragged object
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
