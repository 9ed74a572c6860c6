#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace game {

// Shows and hides the parts of an effect by a timetable, which begins anew each time the starter is shown.
//
// A show that waits for an answer begins with hold=true: what starts at 0 is shown until code sets it to false. When the
// player doesn't want to wait, skipTo(seconds) leads to a later moment at once, and the tweens of the parts with it.
class ObjectStarter final : public Component {
public:
    std::vector<Ref<Object>> subs;
    std::vector<float> startTimes; // seconds, one for each of them
    std::vector<float> durationTimes; // also counted from the beginning; 0 or missing: to the end
    float endTime = 6.5f; // hides all of them; 0: never
    bool hold = false; // stops the clock
    Event onCompleted;

    void skipTo(float seconds); // does nothing if that moment has passed, but ends a hold
    float time() const { return static_cast<float>(passed); } // seconds since the beginning, without holds

    void onEnabled() override;
    void onFrame() override;

private:
    void show();
    float startOf(size_t part) const { return part < startTimes.size() ? startTimes[part] : 0; }
    double passed = 0, lastTime = 0;
    bool isCompleted = false;
};

} // namespace game
