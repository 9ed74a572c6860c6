#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Base of components that move or colour a part of an effect. ParticleTerminator plays and stops them.
class ObjectAnimator : public Component {
public:
    bool isPlayOnAwake = true; // plays each time the object is shown
    bool isLoop = false;
    bool isUntilEnd = true;     // Stop lets the current repetition play to its end
    bool isDisableStop = false; // ParticleTerminator ignores this component

    virtual void Play() = 0;
    virtual void Stop();
    bool IsPlaying() const { return isPlaying; }

protected:
    bool isPlaying = false;
    bool isStopRequest = false;
};

} // namespace game
