/*
 * Keeps an object at a character's hand. GoTo records the start and the target, and onLateFrame
 * moves the object there until LetGo clears the hand.
 */
#include "client/story/scenario/HeldThing.h"

#include "client/data/UtilRandom.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void HeldThing::GoTo(Object& wanted, Vector3 offset, float duration) {
    hand = wanted;
    fromHand = offset;
    from = transform().position();
    seconds = duration;
    passed = 0;
}

void HeldThing::LetGo(Object& thing) {
    if (auto* held = thing.component<HeldThing>()) held->hand = nullptr;
}

void HeldThing::onLateFrame() {
    if (!hand) return;
    passed += frameTime();
    // With 0 seconds the thing is in the hand at once, without a division by zero.
    const float share = seconds > 0 ? UtilFunctions::SinFactor(passed / seconds) : 1;
    transform().setPosition(mix(from, hand->transform().position() + fromHand, share));
}

REGISTER(HeldThing, Component) {}

} // namespace game
