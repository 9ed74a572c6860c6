#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class ObjectAnimator;

// The life of an effect: it ends when nothing below it plays any more, by itself or because it was asked to.
class ParticleTerminator : public Component {
public:
    // Filled by templates.
    float durationTime = 0;           // seconds until it is asked to end; 0: nobody asks
    bool isAutoDestruct = true;       // at its end it is destroyed; else hidden, ready to be played again
    bool isImmediateDestruct = false; // is destroyed as soon as it is asked to end
    Ref<Object> TerminateEffect;      // appears in its place then
    std::vector<Ref<Object>> disableObjects; // vanish then

    void Play();                     // anew
    void PlzDestroy();               // births end, what lives plays out
    void SetDuration(float seconds); // at least so long from now; 0: ends now

    void onCreated() override;
    void onFrame() override;

private:
    bool IsPlaying() const;
    void DestoryProcess();
    void Rewind();

    std::vector<Ref<ParticleSystem>> ps;
    std::vector<Ref<ObjectAnimator>> oa;
    float trailTime = 0;   // until the longest trail has faded
    double lapsedTime = 0; // when it was asked to end
    bool isWaitingEnd = false;
    float curDurationTime = 0;
    bool bUpdateDurationTime = false;
};

} // namespace game
