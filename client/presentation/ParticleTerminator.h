#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class ObjectAnimator;

// Ends an effect when no particle system, trail or ObjectAnimator below it is playing any more.
class ParticleTerminator : public Component {
public:
    // Filled by templates.
    float durationTime = 0;           // seconds until PlzDestroy is called; 0: never
    bool isAutoDestruct = true;       // destroyed at its end; otherwise hidden, and Play starts it again
    bool isImmediateDestruct = false; // PlzDestroy destroys the object at once
    Ref<Object> TerminateEffect;      // PlzDestroy creates it at the effect's position
    std::vector<Ref<Object>> disableObjects; // hidden by PlzDestroy

    void Play();                     // from the start
    void PlzDestroy();               // stops emission and lets the effect play out
    void SetDuration(float seconds); // at least this long from now; 0: ends now
    static void End(Object& effect); // through its ParticleTerminator, or at once if it has none

    void onCreated() override;
    void onFrame() override;

private:
    bool IsPlaying() const;
    void DestoryProcess();
    void Rewind();

    std::vector<Ref<ParticleSystem>> ps;
    std::vector<Ref<ObjectAnimator>> oa;
    float trailTime = 0;   // duration of the longest trail
    double lapsedTime = 0; // time of the call of PlzDestroy
    bool isWaitingEnd = false;
    float curDurationTime = 0;
    bool bUpdateDurationTime = false;
};

} // namespace game
