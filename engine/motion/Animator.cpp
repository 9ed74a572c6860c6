#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {

static bool posesShown = false;
void Animator::showPoses(bool on) { posesShown = on; }

// ---- The state ----

const Controller* Animator::begin() {
    const Controller* now = controller.get();
    if (now && now->states.empty()) now = nullptr;
    if (begun != controller) {
        begun = controller;
        state_ = {};
        poser.forget();
        if (now) enter(now->states.front(), 0);
    }
    return now;
}

const Controller::State* Animator::current() const {
    const Controller* now = controller.get();
    if (!now || now->states.empty()) return nullptr;
    if (begun != controller) return &now->states.front();
    if (stateIndex >= now->states.size() || now->states[stateIndex].name != state_) {
        const Controller::State* found = now->state(state_);
        if (!found) return nullptr;
        stateIndex = static_cast<size_t>(found - now->states.data());
    }
    return &now->states[stateIndex];
}

Name Animator::state() const {
    const Controller::State* state = current();
    return state ? state->name : Name();
}

bool Animator::hasState(Name state) const { return controller && controller->state(state); }
float Animator::time() const { return begun == controller ? static_cast<float>(time_) : 0; }

void Animator::enter(const Controller::State& state, float seconds) {
    // No fade in the first two frames after the object has appeared: some code sets the initial state one frame late.
    const bool isSeen = seenSince > 0 && frameNumber() > seenSince + 1;
    fadeLeft = isSeen ? seconds : 0;
    state_ = state.name;
    time_ = 0;
    blendAtEntry = number(state.blend);
    ended = settled = false;
    entered++;
    beginCycle(state, 0);
    if (seenSince == frameNumber()) showPose(); // in its first frame, the figure must already have this pose
}

void Animator::beginCycle(const Controller::State& state, double at) {
    cycleStart = at;
    nextEvent = 0;
    float greatest = -1;
    const Blend blend = blendOf(state);
    for (int i = 0; i < blend.count; i++) {
        if (blend.weights[i] <= greatest) continue;
        greatest = blend.weights[i];
        eventMotion = static_cast<size_t>(blend.motions[i] - state.motions.data());
    }
}

void Animator::crossFade(Name name, float seconds) {
    const Controller* now = begin();
    if (!now) return;
    if (const Controller::State* state = now->state(name)) enter(*state, seconds);
    else log::warning("\"{0}\" has no state \"{1}\" ({2})", object().name(), name.text(), now->name());
}

Animator::Blend Animator::blendOf(const Controller::State& state, float value) {
    const auto only = [](const Controller::Motion& motion) { return Blend{{&motion}, {1}, 1}; };
    auto& motions = state.motions;
    if (motions.size() == 1 || state.blend.empty()) return only(motions.front());
    size_t upper = 0;
    while (upper < motions.size() && motions[upper].value < value) upper++;
    if (upper == 0) return only(motions.front());
    if (upper == motions.size()) return only(motions.back());
    float share = (value - motions[upper - 1].value) / (motions[upper].value - motions[upper - 1].value);
    if (share < 1) return {{&motions[upper - 1], &motions[upper]}, {1 - share, share}, 2};
    return {{&motions[upper]}, {share}, 1};
}

float Animator::length() const {
    const Controller::State* state = current();
    return state ? lengthOf(*state, blendOf(*state)) : 0.001f;
}

float Animator::lengthOf(const Controller::State& state, const Blend& blend) {
    float length = 0;
    for (int i = 0; i < blend.count; i++) length += blend.motions[i]->length * blend.weights[i];
    length = std::max(length, 0.001f); // states built by code can have length 0
    return state.speed > 0 ? length / state.speed : length;
}

std::vector<Animator::Playing> Animator::playing() const {
    std::vector<Playing> list;
    const Controller::State* state = current();
    const Blend blend = state ? blendOf(*state) : Blend();
    for (int i = 0; i < blend.count; i++)
        list.push_back({blend.motions[i]->clip, blend.weights[i], blend.motions[i]->length});
    return list;
}

// ---- Parameters ----

void Animator::set(Name parameter, float value) {
    for (Value& known : values)
        if (known.name == parameter) {
            settled &= known.value == value;
            known.value = value;
            return;
        }
    settled = false;
    values.push_back({parameter, value});
}

float Animator::number(Name parameter) const {
    for (const Value& known : values)
        if (known.name == parameter) return known.value;
    const Controller::Parameter* declared = controller ? controller->parameter(parameter) : nullptr;
    return declared ? declared->initial : 0;
}

bool Animator::follow(const Controller::State& from, bool atEnd) {
    return !from.isFinal && (follow(controller->fromAnywhere, true, atEnd) || follow(from.transitions, false, atEnd));
}

static bool usesTrigger(const Controller& controller, const Controller::Transition& transition) {
    return std::ranges::any_of(transition.when, [&](const Controller::Condition& condition) {
        if (condition.test != Controller::Condition::Test::Set) return false;
        const Controller::Parameter* parameter = controller.parameter(condition.parameter);
        return parameter && parameter->isTrigger;
    });
}

bool Animator::follow(const std::vector<Controller::Transition>& transitions, bool anywhere, bool atEnd) {
    using Test = Controller::Condition::Test;
    for (const Controller::Transition& transition : transitions) {
        bool fits = true, needsEnd = false;
        for (const Controller::Condition& condition : transition.when) {
            float value = condition.test == Test::Ended ? 0 : number(condition.parameter);
            switch (condition.test) {
                case Test::Set: fits &= value != 0; break;
                case Test::Unset: fits &= value == 0; break;
                case Test::Above: fits &= value > condition.value; break;
                case Test::Below: fits &= value < condition.value; break;
                case Test::Ended:
                    fits &= time_ >= 1;
                    needsEnd = true;
                    break;
            }
            if (!fits) break;
        }
        if (!fits || (atEnd && !needsEnd)) continue;
        if (anywhere && transition.to == state_ && !usesTrigger(*controller, transition)) continue;
        const Controller::State* next = controller->state(transition.to);
        if (!next) continue;
        for (const Controller::Condition& condition : transition.when) {
            const Controller::Parameter* parameter = controller->parameter(condition.parameter);
            if (parameter && parameter->isTrigger) reset(parameter->name);
        }
        enter(*next, transition.fade);
        return true;
    }
    return false;
}

// ---- Time ----

void Animator::onStarted() {
    if (begin()) showPose(); // the figure may be drawn before the first onAnimate
}

void Animator::onAnimate() {
    moved_ = {};
    if (!begin()) return;
    if (const Controller::State* state = current(); state && !settled) settled = !follow(*state, false);
    advance();
    if (!isActive()) return;
    applyRootMotion();
    if (!clips.empty()) showPose();
}

float Animator::passed() const { return inRealTime ? realFrameTime() : frameTime(); }

// Advances the time from one event or end of a cycle to the next, because each can change the state or the speed.
void Animator::advance() {
    constexpr double never = std::numeric_limits<double>::infinity();
    constexpr uint32_t maxStates = 20; // maximum state changes per frame: stops endless loops of states
    const uint32_t before = entered;
    double left = passed();
    while (left > 0 && isActive() && entered - before < maxStates) {
        const Controller::State* state = current();
        if (!state) return;
        const Blend blend = blendOf(*state);
        double rate = state->speed > 0 ? speed / lengthOf(*state, blend) : 0;
        if (!(rate > 0)) return;
        auto& events = state->motions[std::min(eventMotion, state->motions.size() - 1)].events;
        double event = nextEvent < events.size() ? cycleStart + events[nextEvent].time : never;
        double end = ended ? never : cycleStart + 1;
        double stop = std::min(event, end), needed = std::max(0.0, (stop - time_) / rate);
        if (needed > left) return advanceTo(blend, time_ + left * rate);
        advanceTo(blend, stop);
        left -= needed;
        if (event <= end) {
            nextEvent++;
            events[nextEvent - 1].call(object());
            continue;
        }
        if (state->loops) beginCycle(*state, stop);
        else ended = true;
        if (follow(*state, true)) continue;
        if (const Controller::State* next = state->next.empty() ? nullptr : controller->state(state->next))
            enter(*next, Controller::usualFade);
    }
}

void Animator::advanceTo(const Blend& blend, double until) {
    Vector3 way;
    auto from = static_cast<float>(time_ - cycleStart), to = static_cast<float>(until - cycleStart);
    for (int i = 0; i < blend.count; i++) {
        const Controller::Motion& motion = *blend.motions[i];
        if (!motion.moves.empty()) way += (motion.movedUntil(to) - motion.movedUntil(from)) * blend.weights[i];
    }
    settled &= time_ >= 1 || until < 1;
    time_ = std::max(time_, until);
    if (way != Vector3()) moved_ += transform().world().direction(way);
}

void Animator::applyRootMotion() {
    bool taken = false;
    for (Component& component : object().components()) {
        if (!component.kind().has(Hook::RootMotion)) continue;
        taken = true;
        if (!component.runs()) continue;
        try {
            component.onRootMotion(moved_);
        } catch (...) {
            log::exception(format("onRootMotion of {0} on \"{1}\"", component.className(), object().name()));
        }
    }
    if (!taken && moved_ != Vector3()) transform().setPosition(transform().position() + moved_);
}

const Clip* Animator::clipOf(Name name) {
    const auto fits = [&](size_t index) { return clips[index] && clips[index]->name() == name.text(); };
    for (const size_t index : shownClips)
        if (index < clips.size() && fits(index)) return clips[index].get();
    for (size_t index = 0; index < clips.size(); index++) {
        if (!fits(index)) continue;
        shownClips[std::exchange(oldestShown, 1 - oldestShown)] = index;
        return clips[index].get();
    }
    return nullptr;
}

void Animator::showPose() {
    const Controller::State* state = current();
    if (!state || !posesShown) return;
    bool found = false;
    auto share = static_cast<float>(state->loops ? time_ - cycleStart : std::min(time_, 1.0));
    const Blend blend = blendOf(*state, state->loops ? number(state->blend) : blendAtEntry);
    for (int i = 0; i < blend.count; i++) {
        const Clip* clip = clipOf(blend.motions[i]->clip);
        if (!clip) continue;
        poser.add(object(), *clip, share * clip->length, blend.weights[i]);
        found = true;
    }
    if (!found) return;
    if (seenSince == 0) seenSince = frameNumber();
    const float step = passed() * std::max(speed, 0.0f);
    poser.apply(step < fadeLeft ? step / fadeLeft : 1);
    fadeLeft -= step;
}

// Begins to load the bones of all figures into the processor's cache, before a physics step needs them one by one.
void Animator::fetchPoses() {
    if (!posesShown) return;
    for (Animator& animator : componentsOf<Animator>()) animator.poser.fetchParts();
}
const bool Animator::fetches = (World::addTurn(World::Turn::Input, fetchPoses), true);

REGISTER(Animator, Component) { FIELDS(controller, speed, inRealTime, clips); }

} // namespace engine
