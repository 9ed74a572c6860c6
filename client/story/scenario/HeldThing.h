#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A thing of a scene that a character holds, such as a bowl of soup. It follows his hand but stays upright.
class HeldThing final : public Component {
public:
    void GoTo(Object& hand, Vector3 fromHand, float seconds);
    static void LetGo(Object& thing); // the thing stays where it is

    void onLateFrame() override;

private:
    Ref<Object> hand; // null: nobody holds it
    Vector3 fromHand, from;
    float seconds = 0, passed = 0; // duration of the move to the hand, and seconds since it began
};

} // namespace game
