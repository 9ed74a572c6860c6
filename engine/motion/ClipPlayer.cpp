#include "engine/motion/ClipPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace engine {

Clip* ClipPlayer::clip(Name name) const {
    for (auto& clip : clips)
        if (clip && (name.empty() || clip->name() == name.text())) return clip.get();
    return nullptr;
}

ClipPlayer::Handle ClipPlayer::begin(Name name) const {
    Clip* found = clip(name);
    if (!found && !name.empty()) log::warning("\"{0}\" has no clip \"{1}\"", object().name(), name.text());
    if (!found) return nullptr;
    auto run = std::make_shared<Run>();
    run->clip = found;
    run->loops = found->loops;
    return run;
}

ClipPlayer::Handle ClipPlayer::play(Name name) {
    Handle run = begin(name);
    if (!run) return nullptr;
    stop();
    runs_.push_back(run);
    return run;
}

ClipPlayer::Handle ClipPlayer::queue(Name name) {
    Handle run = begin(name);
    if (run) runs_.push_back(run);
    return run;
}

void ClipPlayer::stop() {
    for (auto& run : std::exchange(runs_, {})) run->finished = true;
}

ClipPlayer::Handle ClipPlayer::run(Name name) const {
    for (auto& run : runs_)
        if (run->clip && (name.empty() || run->clip->name() == name.text())) return run;
    return nullptr;
}
bool ClipPlayer::isPlaying(Name clip) const { return !runs_.empty() && run(clip) == runs_.front(); }

void ClipPlayer::onEnabled() {
    if (playsAutomatically && clip()) play();
}

void ClipPlayer::onAnimate() {
    double left = frameTime();
    while (!runs_.empty() && isActive()) {
        Handle run = runs_.front(); // keeps the run alive, because an event may stop it
        if (run->clip) advance(*run, left);
        else run->finished = true;
        if (run->clip && isActive()) {
            poser.add(object(), *run->clip, run->time);
            poser.apply(1, false);
        }
        if (!run->finished) return;
        std::erase(runs_, run);
        if (left <= 0) return; // otherwise the next clip plays for the rest of the frame
    }
}

void ClipPlayer::advance(Run& run, double& left) {
    if (run.time != run.lastTime) {
        auto& events = run.clip->events;
        auto at = std::find_if(events.begin(), events.end(), [&](auto& event) { return event.time >= run.time; });
        run.nextEvent = static_cast<size_t>(at - events.begin());
    }
    while (left > 0 && run.speed > 0 && !run.finished && run.clip && isActive()) {
        const Clip& clip = *run.clip;
        bool hasEvent = run.nextEvent < clip.events.size() && clip.events[run.nextEvent].time <= clip.length;
        float stop = hasEvent ? clip.events[run.nextEvent].time : clip.length;
        double needed = std::max(0.0f, stop - run.time) / run.speed;
        if (needed > left) {
            run.time += static_cast<float>(left * run.speed);
            left = 0;
            break;
        }
        left -= needed;
        run.time = run.lastTime = std::max(run.time, stop);
        if (hasEvent) {
            clip.events[run.nextEvent++].call(object());
            if (run.time != run.lastTime) return advance(run, left); // the event's receiver has changed the time
        } else if (run.loops && clip.length > 0) {
            run.time = 0;
            run.nextEvent = 0;
        } else {
            run.finished = true;
        }
    }
    run.lastTime = run.time;
}

REGISTER(ClipPlayer, Component) { FIELDS(clips, playsAutomatically); }

} // namespace engine
