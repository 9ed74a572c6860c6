#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/core/Asset.h"
#include "engine/motion/MotionEvent.h"

namespace engine {

// How something moves: its states and what leads from one to the next. An Animator lives by it, with a model or without.
// It is written as a text:
//
//     # How heroes move and fight.
//     use Walker                              first, all that another controller says
//     flags Move FlyDamage                    the parameters; a trigger falls back when a transition has used it
//     triggers Attack Hit
//     numbers AttackParam HealthWarn=1
//
//     [Idle] length=1.6 loop                  the first state is the beginning
//       to Run when Move fade=0.15
//     [Run] length=0.7 loop move=0,0,2.1      goes that far in each round
//       to Idle when !Move fade=0.15
//     [Attack] length=0.9 next=Idle blend=AttackParam    the parameter chooses a motion, or mixes two
//       0.35 OnAttack                         events: see MotionEvent
//       move 0.1-0.3 0,0,0.8                  goes that far between these two times
//       motion Attack01 value=0               has all that stands above, and more below
//       motion Attack02 value=1 length=1.2
//         0.6 OnSecondBlow
//     [Fall] length=0.5 speed=1.5
//       to Land when end !FlyDamage           end: from the end of the first round on
//     [Die] length=1 final                    nothing but play and crossFade leads out of it
//     [any]
//       to Hit when Hit                       from wherever it is
//
// Times are seconds at speed 1. A state without motions is one itself and plays the model's clip of its name.
class Controller : public Asset {
public:
    static constexpr const char* kind = "controller";

    explicit Controller(std::string name) : Asset(std::move(name)) {}
    Controller(std::string name, std::string_view text); // FormatError

    struct Move {
        float from = 0, to = 1; // shares of the length
        Vector3 by;
    };
    struct Motion {
        Name clip;
        float value = 0; // of the parameter at which this motion is shown alone
        float length = 1;
        std::vector<MotionEvent> events; // in order of time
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
        std::vector<Condition> when; // all of them
        float fade = 0.1f; // seconds
    };
    struct State {
        Name name;
        std::vector<Motion> motions{Motion()}; // by ascending value
        Name blend;
        float speed = 1;
        bool loops = false;
        bool isFinal = false;
        std::vector<Transition> transitions; // the first that fits is taken
        Name next; // at its end, when none did
    };
    struct Parameter {
        Name name;
        float initial = 0;
        bool isTrigger = false;
    };

    std::vector<State> states;
    std::vector<Transition> fromAnywhere; // before those of the state; to the same state only by a trigger
    std::vector<Parameter> parameters;

    void loadRest() override;
    const State* state(Name name) const;
    const Parameter* parameter(Name name) const;
};

} // namespace engine
