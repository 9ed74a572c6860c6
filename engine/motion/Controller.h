#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/core/Asset.h"
#include "engine/motion/MotionEvent.h"

namespace engine {

// The states of an Animator and the transitions between them. A controller is a text file:
//
//     # How heroes move and fight.
//     use Walker                              must come first: copies everything from another controller
//     flags Move FlyDamage                    the parameters; a transition resets the triggers that it uses
//     triggers Attack Hit
//     numbers AttackParam HealthWarn=1
//
//     [Idle] length=1.6 loop                  the first state is the initial one
//       to Run when Move fade=0.15
//     [Run] length=0.7 loop move=0,0,2.1      root motion: 2.1 m forward in each cycle
//       to Idle when !Move fade=0.15
//     [Attack] length=0.9 next=Idle blend=AttackParam    the parameter selects a motion, or mixes two
//       0.35 OnAttack                         events: see MotionEvent
//       move 0.1-0.3 0,0,0.8                  root motion between two times
//       motion Attack01 value=0               has the events and moves above, and can add its own
//       motion Attack02 value=1 length=1.2
//         0.6 OnSecondBlow
//     [Fall] length=0.5 speed=1.5
//       to Land when end !FlyDamage           end: the motion has played once
//     [Die] length=1 final                    only play and crossFade leave this state
//     [any]
//       to Hit when Hit                       from every state that is not final
//
// Times are in seconds at speed 1. A state without "motion" lines plays the clip with its own name.
class Controller : public Asset {
public:
    static constexpr const char* kind = "controller";

    explicit Controller(std::string name) : Asset(std::move(name)) {}
    Controller(std::string name, std::string_view text); // throws FormatError

    static constexpr float usualFade = 0.1f; // seconds

    struct Move {
        float from = 0, to = 1; // start and end time, as shares of the motion's duration
        Vector3 by;
    };
    struct Motion {
        Name clip;
        float value = 0; // the value of the blend parameter at which only this motion plays
        float length = 1;
        std::vector<MotionEvent> events; // sorted by time
        std::vector<Move> moves;
        Vector3 movedUntil(float share) const;
    };
    struct Condition {
        enum class Test : uint8_t { Set, Unset, Above, Below, Ended } test = Test::Set;
        Name parameter;
        float value = 0;
    };
    struct Transition {
        Name to;
        std::vector<Condition> when; // all must be true
        float fade = usualFade;
    };
    struct State {
        Name name;
        std::vector<Motion> motions{Motion()}; // by ascending value
        Name blend;
        float speed = 1;
        bool loops = false;
        bool isFinal = false;
        std::vector<Transition> transitions; // the first transition whose conditions are true is used
        Name next; // the state that follows at the end if no transition is possible
    };
    struct Parameter {
        Name name;
        float initial = 0;
        bool isTrigger = false;
    };

    std::vector<State> states;
    // The transitions of the section [any], checked before the current state's own transitions. A transition to the
    // current state itself needs a trigger among its conditions, or else the state would restart in each frame.
    std::vector<Transition> fromAnywhere;
    std::vector<Parameter> parameters;

    void loadRest() override;
    const State* state(Name name) const;
    const Parameter* parameter(Name name) const;
};

} // namespace engine
