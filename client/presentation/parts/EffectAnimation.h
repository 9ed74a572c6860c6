#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/motion/ClipPlayer.h"

namespace game {

// Plays three clips one after the other: "NAME_Start", "NAME_Loop" and "NAME_End", where NAME is the object's name.
class EffectAnimation final : public Component {
public:
    void Play();
    void Stop(); // lets the current clip end, then plays "NAME_End"

    void onFrame() override;

private:
    enum class STATE { IDLE, PLAYING_START, PLAYING_LOOP, REQUSET_STOP, STOPING };
    void Queue(const char* part, bool loops, STATE next);
    ClipPlayer::Handle aniState;
    STATE state = STATE::IDLE;
};

} // namespace game
