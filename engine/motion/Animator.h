#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/motion/Controller.h"
#include "engine/motion/Poser.h"

namespace engine {

// Runs the states of a controller, usually in game time. Parameters are evaluated once a frame; play and crossFade change the
// state at once. A fade affects only the picture: the name, time, events and root motion are those of the new state
// from the start. A figure that appears takes its pose without a fade.
//
// Root motion is passed to the components of the object that have onRootMotion. If there are none, the object is moved.
// Without a controller there are no states, and every call still works.
class Animator : public Component {
public:
    Ref<Controller> controller; // another controller starts at its first state
    float speed = 1; // 0 stops the pose, root motion and events
    bool inRealTime = false; // ignores the time scale: goes on while the game is paused

    // from its start, with the usual fade; an unknown state is logged and ignored
    void play(Name state) { crossFade(state, Controller::usualFade); }
    void crossFade(Name state, float seconds);
    bool hasState(Name state) const;
    Name state() const; // empty without a controller
    bool isIn(Name state) const { return this->state() == state; }
    float time() const; // 1 at the end of the first round, 2 at the end of the second
    float length() const; // seconds of a round at speed 1

    // Parameters. A trigger is true until a transition uses it or it is reset.
    void set(Name parameter, float value); // a flag takes true or false
    void trigger(Name parameter) { set(parameter, true); }
    void reset(Name parameter) { set(parameter, false); }
    float number(Name parameter) const;
    bool flag(Name parameter) const { return number(parameter) != 0; }

    Vector3 moved() const { return runs() ? moved_ : Vector3(); } // root motion of the last frame, in world space

    struct Playing {
        Name clip;
        float weight;
        float length;
    };
    std::vector<Playing> playing() const;

    // The clips that pose the model. A model adds its own. States run without them.
    std::vector<Ref<Clip>> clips;

    // Set by Graphics. Without graphics no clip is evaluated; states, events and root motion are the same.
    static void showPoses(bool on);

    void onStarted() override;
    void onAnimate() override;
    void onDisabled() override { seenSince = 0; }

private:
    friend class StepSmoother;
    static void fetchPoses();
    static const bool fetches;
    const Controller* begin();
    const Controller::State* current() const;
    // What plays in a state: one motion, or two that the blend parameter mixes.
    struct Blend {
        const Controller::Motion* motions[2];
        float weights[2];
        int count;
    };
    Blend blendOf(const Controller::State& state) const { return blendOf(state, number(state.blend)); }
    static Blend blendOf(const Controller::State& state, float value);
    static float lengthOf(const Controller::State& state, const Blend& blend);
    void enter(const Controller::State& state, float fade);
    void beginRound(const Controller::State& state, double at);
    bool follow(const Controller::State& from, bool atEnd);
    bool follow(const std::vector<Controller::Transition>& transitions, bool anywhere, bool atEnd);
    float passed() const; // seconds of this frame
    void advance();
    void walk(const Blend& blend, double until);
    void handOver();
    void showPose();
    const Clip* clipOf(Name name);

    struct Value {
        Name name;
        float value;
    };
    std::vector<Value> values;
    Ref<Controller> begun; // the controller that state_ belongs to
    Name state_;
    mutable size_t place = 0; // of the state among those of the controller, where it was last
    double time_ = 0;
    double round = 0; // the time at which the current round began
    bool ended = false;
    bool settled = false; // no transition was possible, and nothing that they ask for has changed since
    size_t told = 0; // the motion whose events are called in this round
    size_t nextEvent = 0;
    uint32_t entered = 0; // number of states entered so far
    float fade = 0; // seconds that are left of it
    float blendAtEntry = 0; // a motion that doesn't loop is seen as it began, like its events
    uint32_t seenSince = 0; // the frame in which it took its first pose since it appeared
    Vector3 moved_;
    size_t shownClips[2] = {}; // the places of the last ones, so that the names of the others need no look
    size_t oldestShown = 0;
    Poser poser;
};

} // namespace engine
