#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Moves or colours a part of an effect. Whoever plays and ends the effect need not know how.
class ObjectAnimator : public Component {
public:
    // Filled by templates.
    bool isPlayOnAwake = true; // each time it is shown
    bool isLoop = false;
    bool isUntilEnd = true;     // when it is stopped, it plays its round to the end
    bool isDisableStop = false; // its effect neither stops nor restarts it, nor waits for it

    virtual void Play() = 0;
    virtual void Stop();
    bool IsPlaying() const { return isPlaying; }

protected:
    bool isPlaying = false;
    bool isStopRequest = false;
};

} // namespace game
