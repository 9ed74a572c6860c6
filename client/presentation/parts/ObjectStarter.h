#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace game {

// Shows and hides the parts of an effect by a timetable, which begins anew each time the starter is shown.
class ObjectStarter final : public Component {
public:
    std::vector<Ref<Object>> subs;
    std::vector<float> startTimes;    // seconds, one for each of them
    std::vector<float> durationTimes; // also counted from the beginning; 0 or missing: to the end
    float endTime = 6.5f;             // hides all of them; 0: never
    Event onCompleted;

    void onEnabled() override;
    void onFrame() override;

private:
    double myTime = 0;
    bool isCompleted = false;
};

} // namespace game
