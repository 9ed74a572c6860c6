#pragma once

#include <string>

#include "engine/base/Random.h"
#include "tools/sounds/Signal.h"

// A note for an instrument whose sound is computed. Recorded.h has the recorded instruments.
struct Note {
    // The frequency in hertz, and the length in seconds as written in the score. The sound may ring on longer.
    float frequency, length;
    float strength = 1; // 0 to 1
};

struct Instrument {
    Samples (*play)(const Note& note, engine::Random& random);
    float echo; // how strongly the room echoes the instrument, from 0 to 1
};

const Instrument& instrumentNamed(const std::string& name); // throws if there is no such instrument
