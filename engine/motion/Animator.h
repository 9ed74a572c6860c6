#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/motion/Controller.h"
#include "engine/motion/Poser.h"

namespace engine {

// Lives through the states of a controller, in game time. Parameters lead from one to the next once a frame; play and
// crossFade change it at once. A fade only concerns the picture: from its beginning everything else is the new state's.
//
// What the states move goes to the components of its object that have onRootMotion, and only where there is none does
// the object go by itself. Without a controller every call works and no state is ever there.
class Animator : public Component {
public:
    Ref<Controller> controller; // another one begins anew
    float speed = 1; // 0 holds pose, way and events

    void play(Name state) { crossFade(state, 0); } // from its start; an unknown state changes nothing but the log
    void crossFade(Name state, float seconds);
    bool hasState(Name state) const;
    Name state() const; // none without a controller
    bool isIn(Name state) const { return this->state() == state; }
    float time() const; // 1 at the end of the first round, and it goes on beyond
    float length() const; // seconds of a round at speed 1

    // Parameters. A trigger reads true until a transition has used it or it is reset.
    void set(Name parameter, float value); // a flag takes true and false
    void trigger(Name parameter) { set(parameter, true); }
    void reset(Name parameter) { set(parameter, false); }
    float number(Name parameter) const;
    bool flag(Name parameter) const { return number(parameter) != 0; }

    Vector3 moved() const { return runs() ? moved_ : Vector3(); } // the way of the last frame, in the world

    struct Playing {
        Name clip;
        float weight;
        float length;
    };
    std::vector<Playing> playing() const;

    // What the picture is made of; a model hands over its own. Without any the rules hold all the same.
    std::vector<Ref<Clip>> clips;

    void onAnimate() override;

private:
    const Controller* begin();
    const Controller::State* current() const;
    void enter(const Controller::State& state, float fade);
    void beginRound(const Controller::State& state, double at);
    bool follow(const Controller::State& from, bool atEnd);
    bool follow(const std::vector<Controller::Transition>& transitions, bool anywhere, bool atEnd);
    void advance();
    void walk(const Controller::State& state, double until);
    void handOver();
    void showPose();
    template <class F>
    void eachMotion(const Controller::State& state, F&& f) const; // with its weight

    struct Value {
        Name name;
        float value;
    };
    std::vector<Value> values;
    Ref<Controller> begun; // whose state this is
    Name state_;
    double time_ = 0;
    double round = 0; // where the running round began
    bool ended = false;
    size_t told = 0; // the motion whose events this round tells
    size_t nextEvent = 0;
    uint32_t entered = 0; // states so far
    float fade = 0, faded = 0;
    Vector3 moved_;
    Poser poser;
};

} // namespace engine
