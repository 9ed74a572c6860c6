#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class ObjectAnimator;

// Ends an effect when none of its particle systems, trails and ObjectAnimators is playing any more.
class ParticleTerminator : public Component {
public:
    float durationTime = 0;           // seconds until PlzDestroy is called; 0: never
    bool isAutoDestruct = true;       // the object is destroyed at the end; false: hidden, and Play starts it again
    bool isImmediateDestruct = false; // PlzDestroy destroys the object at once
    Ref<Object> TerminateEffect;      // a template that PlzDestroy creates at the effect's position
    std::vector<Ref<Object>> disableObjects; // hidden by PlzDestroy

    void Play();                     // shows the effect and plays it from the start
    void PlzDestroy();               // stops emission and lets the effect play out
    void SetDuration(float seconds); // calls PlzDestroy after this time, unless a longer time is set already; 0: now
    static void End(Object& effect); // calls PlzDestroy, or destroys an effect without ParticleTerminator

    void onCreated() override;
    void onFrame() override;

private:
    bool IsPlaying() const;
    void DestoryProcess();
    void Rewind();

    std::vector<Ref<ParticleSystem>> ps;
    std::vector<Ref<ObjectAnimator>> oa;
    float trailTime = 0;   // duration of the longest trail
    double stoppedAt = 0; // game time at which PlzDestroy was called
    bool isWaitingEnd = false;
    float curDurationTime = 0;
    bool bUpdateDurationTime = false;
};

} // namespace game
