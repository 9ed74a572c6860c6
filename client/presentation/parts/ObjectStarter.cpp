/*
 * Compares the time since onEnabled with the timetable in each frame. Once endTime has passed, it
 * raises onCompleted and hides all subs.
 */
#include "client/presentation/parts/ObjectStarter.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void ObjectStarter::onEnabled() {
    myTime = gameTimeExact();
    isCompleted = false;
    // Its own object may be among the subs; hiding it here would switch off the starter itself.
    for (size_t i = 0; i < subs.size() && i < startTimes.size(); i++)
        if (startTimes[i] > 0 && subs[i] && subs[i].get() != &object()) subs[i]->hide();
}

void ObjectStarter::onFrame() {
    const auto passed = static_cast<float>(gameTimeExact() - myTime);
    if (endTime != 0 && passed > endTime && !std::exchange(isCompleted, true)) {
        onCompleted.raise();
        if (!isCompleted) return; // shown anew by a listener
    }
    for (size_t i = 0; i < subs.size(); i++) {
        if (!subs[i]) continue;
        const float start = i < startTimes.size() ? startTimes[i] : 0;
        const float end = i < durationTimes.size() ? durationTimes[i] : 0;
        // With a start of 2 and a duration of 5, the object is shown from 2 to 5 seconds, not to
        // 7.
        if (isCompleted || (end > 0 && passed > end)) subs[i]->hide();
        else if (passed > start) subs[i]->show();
    }
}

REGISTER(ObjectStarter, Component) { FIELDS(subs, startTimes, durationTimes, endTime, onCompleted); }

} // namespace game
