/*
 * Keeps the clock of an effect and turns its time into shown and hidden parts. onEnabled() resets
 * the clock, onFrame() moves it on unless hold is set, and show() applies it to the parts.
 * skipTo() sets a later time and then uses show() as well.
 */
#include "client/presentation/ObjectStarter.h"

#include <algorithm>
#include <utility>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/Tween.h"

namespace game {

void ObjectStarter::onEnabled() {
    passed = 0;
    lastTime = gameTime();
    isCompleted = false;
    // The starter's own object may be one of the parts; hiding it here would end the effect at
    // once.
    for (size_t i = 0; i < subs.size() && i < startTimes.size(); i++)
        if (startTimes[i] > 0 && subs[i] && subs[i].get() != &object()) subs[i]->hide();
}

void ObjectStarter::onFrame() {
    // lastTime moves on during a hold too, otherwise the whole wait would be added in one jump
    // afterwards.
    const double before = std::exchange(lastTime, gameTime());
    if (!hold) passed += lastTime - before;
    show();
}

void ObjectStarter::show() {
    const float now = time();
    // isCompleted is set before the event is raised, so that it is raised once and onEnabled() can
    // clear the flag again meanwhile.
    if (endTime != 0 && now > endTime && !std::exchange(isCompleted, true)) {
        onCompleted.raise();
        if (!isCompleted) return; // a listener has shown the object again, which restarts the effect
    }
    for (size_t i = 0; i < subs.size(); i++) {
        if (!subs[i]) continue;
        const float end = i < durationTimes.size() ? durationTimes[i] : 0;
        if (isCompleted || (end > 0 && now > end)) subs[i]->hide();
        else if (now > startOf(i)) subs[i]->show();
    }
}

void ObjectStarter::skipTo(float seconds) {
    hold = false;
    const float skipped = seconds - time();
    if (skipped <= 0 || !isActive()) return;
    passed = seconds;
    show();
    // Skipping from 1 to 5 with a part that starts at 3 moves its tweens on by min(4, 5 - 3) = 2.
    for (size_t i = 0; i < subs.size(); i++)
        if (subs[i] && subs[i]->isActive())
            for (Tween* tween : tweensBelow(*subs[i])) tween->skip(std::min(skipped, seconds - startOf(i)));
}

REGISTER(ObjectStarter, Component) {
    FIELDS(subs, startTimes, durationTimes, endTime, hold, onCompleted);
    OPERATIONS(skipTo);
}

} // namespace game
