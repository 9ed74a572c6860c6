/*
 * Computes the samples of single notes from filtered noise and waves. A caller looks up an
 * instrument by name, then calls its `play` function with a note and a source of random numbers.
 * Struck sounds get their length from their own fade time, while the wind fills the length of the
 * note.
 */
#include "tools/sounds/Instruments.h"

#include <map>

#include "engine/base/Error.h"

using engine::Random;

namespace {

float noise(Random& random) { return random.range(-1.0f, 1.0f); }

Samples noisy(const Note& note, Random& random, float low, float seconds) {
    // Six times the fade time, whatever length the note has: 0.18 s for the shaker's 0.03 s.
    Samples sound(samplesOf(seconds * 6));
    Filter high = Filter::highPass(low);
    for (size_t i = 0; i < sound.size(); i++) {
        const float time = static_cast<float>(i) / rate;
        sound[i] = note.strength * 0.5f * high(noise(random)) * fade(time, seconds) * std::min(1.0f, time / 0.002f);
    }
    return sound;
}
Samples shaker(const Note& note, Random& random) { return noisy(note, random, 5200, 0.03f); }
Samples brush(const Note& note, Random& random) { return noisy(note, random, note.frequency * 3, 0.04f); }

Samples wood(const Note& note, Random& random) {
    Samples sound(samplesOf(0.54f));
    Filter snap = Filter::band(3200, 1);
    for (size_t i = 0; i < sound.size(); i++) {
        const float time = static_cast<float>(i) / rate;
        const float ringing = wave(note.frequency * time) * fade(time, 0.09f) +
                              0.35f * wave(note.frequency * 3.93f * time) * fade(time, 0.03f);
        // The ringing is ramped up over 1 ms, but the noise starts at full strength, which keeps
        // the hit sharp.
        sound[i] =
            note.strength * (ringing * std::min(1.0f, time / 0.001f) + 0.8f * fade(time, 0.006f) * snap(noise(random)));
    }
    return sound;
}

Samples wind(const Note& note, Random& random) { // swells to the middle of the note
    Samples sound(samplesOf(note.length));
    Filter air = Filter::band(note.frequency * 1.5f, 1.2f);
    for (size_t i = 0; i < sound.size(); i++) {
        const float share = static_cast<float>(i) / static_cast<float>(sound.size());
        // The band climbs from 0.8 to 3.2 times the note's frequency, so from 400 to 1600 Hz for a
        // note of 500 Hz.
        if (i % 64 == 0) air.become(Filter::band(note.frequency * (0.8f + 2.4f * share), 1.2f));
        sound[i] = note.strength * air(noise(random)) * std::sin(share * pi) * 0.8f;
    }
    return sound;
}

const std::map<std::string, Instrument> instruments = {
    {"shaker", {shaker, 0.15f}},
    {"brush", {brush, 0.15f}},
    {"wood", {wood, 0.2f}},
    {"wind", {wind, 0.4f}},
};

} // namespace

const Instrument& instrumentNamed(const std::string& name) {
    const auto found = instruments.find(name);
    if (found == instruments.end()) throw engine::FormatError("There is no instrument \"" + name + "\"");
    return found->second;
}
