#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/motion/Controller.h"
#include "engine/motion/Poser.h"

namespace engine {

// Runs the states of a Controller and shows their poses. A cycle is one run through the motion of a state. Transitions
// are checked once a frame and at the end of a cycle. During a fade, only the pose is mixed: state(), time(), events
// and root motion already belong to the new state.
//
// Root motion is passed to the object's components that have onRootMotion. Without such a component, it moves the
// object. Without a controller there are no states, but all functions can be called.
class Animator : public Component {
public:
    Ref<Controller> controller; // a new controller starts with its first state
    float speed = 1; // 0 stops the pose, root motion and events
    bool inRealTime = false; // ignores the time scale: goes on while the game is paused

    // Starts a state from its beginning, with the usual fade. An unknown state is logged and ignored.
    void play(Name state) { crossFade(state, Controller::usualFade); }
    void crossFade(Name state, float seconds);
    bool hasState(Name state) const;
    Name state() const; // empty without a controller
    bool isIn(Name state) const { return this->state() == state; }
    float time() const; // in cycles: 1 at the end of the first, 2 at the end of the second
    float length() const; // seconds of a cycle at speed 1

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

    // The clips that the controller's states play, found by name. A Figure adds the clips of its model. Without clips,
    // states still change, but the pose does not.
    std::vector<Ref<Clip>> clips;

    // Switches the poses of all Animators on or off. Graphics switches them on. Without graphics no clip is evaluated;
    // states, events and root motion are the same.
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
    void beginCycle(const Controller::State& state, double at);
    bool follow(const Controller::State& from, bool atEnd);
    bool follow(const std::vector<Controller::Transition>& transitions, bool anywhere, bool atEnd);
    float passed() const; // length of this frame in seconds: game time or, with inRealTime, real time
    void advance();
    void advanceTo(const Blend& blend, double until);
    void applyRootMotion();
    void showPose();
    const Clip* clipOf(Name name);

    struct Value {
        Name name;
        float value;
    };
    std::vector<Value> values;
    Ref<Controller> begun; // the controller that state_ belongs to
    Name state_;
    mutable size_t stateIndex = 0; // index at which state_ was last found in the controller's states
    double time_ = 0;
    double cycleStart = 0; // value of time_ at which the current cycle began
    bool ended = false;
    bool settled = false; // true: no transition is possible until a parameter changes or the first cycle ends
    size_t eventMotion = 0; // index of the motion whose events are called in this cycle
    size_t nextEvent = 0;
    uint32_t entered = 0; // number of states entered so far
    float fadeLeft = 0; // seconds that are left of the current fade
    float blendAtEntry = 0; // blend parameter at the start of the state; used for all its poses unless the state loops
    uint32_t seenSince = 0; // number of the frame in which the figure appeared with its first pose; 0: not yet
    Vector3 moved_;
    size_t shownClips[2] = {}; // indexes of the two clips shown last: clipOf looks at them first
    size_t oldestShown = 0;
    Poser poser;
};

} // namespace engine
