/*
 * Steps through the start, loop and end clips as a state machine. Queue starts a clip and sets the
 * state, and onFrame moves on once that clip has finished.
 */
#include "client/presentation/parts/EffectAnimation.h"

#include "engine/core/Object.h"

namespace game {

void EffectAnimation::Queue(const char* part, bool loops, STATE next) {
    auto* player = object().component<ClipPlayer>();
    // Without a player the handle is null, which onFrame treats as finished, so the states still
    // run through to IDLE.
    aniState = player ? player->queue(Name(object().name() + part)) : nullptr;
    if (aniState) aniState->loops = loops;
    state = next;
}

void EffectAnimation::Play() { Queue("_Start", false, STATE::PLAYING_START); }

void EffectAnimation::Stop() {
    if (state != STATE::PLAYING_START && state != STATE::PLAYING_LOOP) return;
    // A looping clip now ends after its current round. A stop during "_Start" skips the loop.
    if (aniState) aniState->loops = false;
    state = STATE::REQUSET_STOP;
}

void EffectAnimation::onFrame() {
    if (state == STATE::IDLE || (aniState && !aniState->finished)) return;
    if (state == STATE::PLAYING_START) Queue("_Loop", true, STATE::PLAYING_LOOP);
    else if (state == STATE::STOPING) state = STATE::IDLE;
    else Queue("_End", false, STATE::STOPING);
}

REGISTER(EffectAnimation, Component) { OPERATIONS(Play, Stop); }

} // namespace game
