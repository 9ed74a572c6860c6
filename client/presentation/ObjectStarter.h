#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace game {

// Shows and hides the parts of an effect at given times, which count from the moment when the starter is shown.
//
// An effect that has to wait, for example for an answer of the server, begins with hold=true: only parts with the start
// time 0 are shown until code sets hold to false. If the player doesn't want to wait, skipTo(seconds) jumps to a later
// time, and moves the tweens of the parts on as well.
class ObjectStarter final : public Component {
public:
    std::vector<Ref<Object>> subs;
    std::vector<float> startTimes; // seconds, one for each of subs
    std::vector<float> durationTimes; // seconds after onEnabled() at which each part is hidden; 0 or missing: endTime
    float endTime = 6.5f; // seconds until all parts are hidden; 0: never
    bool hold = false;
    Event onCompleted;

    void skipTo(float seconds); // jumps ahead to this time, never back; also ends a hold
    float time() const { return static_cast<float>(passed); } // seconds since the beginning, without the time on hold

    void onEnabled() override;
    void onFrame() override;

private:
    void show();
    float startOf(size_t part) const { return part < startTimes.size() ? startTimes[part] : 0; }
    double passed = 0, lastTime = 0;
    bool isCompleted = false;
};

} // namespace game
