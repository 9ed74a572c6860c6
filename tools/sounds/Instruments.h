#pragma once

#include <string>

#include "engine/base/Random.h"
#include "tools/sounds/Signal.h"

// What is computed; Recorded.h has the instruments that are played.
struct Note {
    float frequency, length; // length in seconds as written; it may ring on
    float strength = 1;      // 0 to 1: soft notes are also darker
};

struct Instrument {
    Samples (*play)(const Note& note, engine::Random& random);
    float room; // how much of it is heard in the room
};

const Instrument& instrumentNamed(const std::string& name); // throws if there is none
