#include "tools/sounds/Instruments.h"

#include <array>
#include <map>

#include "engine/base/Error.h"

using engine::Random;

namespace {

float noise(Random& random) { return random.range(-1.0f, 1.0f); }

// 0 to 1 within the attack, and back to 0 within the release after the written length.
float swell(float time, float length, float attack, float release) {
    attack = std::clamp(length / 5, 0.012f, attack); // fast notes must not come late
    return std::min(1.0f, time / attack) * std::clamp((length + release - time) / release, 0.0f, 1.0f);
}

// ---- Plucked strings: a short noise that circles through a delay line ----

Samples plucked(const Note& note, Random& random, float pluckedAt, float decay, float body) {
    const float period = rate / note.frequency;
    const float share = std::clamp(75 / note.frequency, 0.03f, 0.5f); // of the loop's filter
    auto whole = static_cast<size_t>(period - share - 0.3f);
    const float part = period - share - static_cast<float>(whole), allpass = (1 - part) / (1 + part);
    const float seconds = decay * std::sqrt(220 / note.frequency);
    const float keeps = std::pow(10.0f, -3 * period / rate / seconds);

    Samples line(whole);
    Filter dark = Filter::lowPass(1800 + 5200 * note.strength);
    for (float& sample : line) sample = dark(noise(random));
    const auto gap = static_cast<size_t>(pluckedAt * period);
    for (size_t i = whole; i-- > gap;) line[i] -= line[i - gap];

    const float ends = std::min(seconds * 0.75f, note.length + 0.9f);
    Samples sound(samplesOf(ends));
    Filter low = Filter::band(115, 3), middle = Filter::band(230, 3), high = Filter::band(430, 3);
    float before = 0, in = 0, out = 0;
    for (size_t i = 0, at = 0; i < sound.size(); i++, at = at + 1 == whole ? 0 : at + 1) {
        const float now = line[at], filtered = keeps * ((1 - share) * now + share * before);
        before = now;
        out = allpass * (filtered - out) + in; // delays by the missing part of a sample
        in = filtered;
        line[at] = out;
        const float time = static_cast<float>(i) / rate;
        sound[i] =
            (now + body * (low(now) + middle(now) + high(now))) * std::min(1.0f, (ends - time) / 0.25f) * note.strength;
    }
    return sound;
}
Samples lute(const Note& note, Random& random) { return plucked(note, random, 0.13f, 2.6f, 1.2f); }
Samples harp(const Note& note, Random& random) { return plucked(note, random, 0.31f, 5.5f, 0.6f); }
Samples bass(const Note& note, Random& random) {
    Samples sound = plucked(note, random, 0.24f, 3.2f, 1.6f);
    Filter warm = Filter::lowPass(900);
    for (float& sample : sound) sample = warm(sample) * 1.6f;
    return sound;
}

// ---- Bowed strings and horns: several saws, a little apart ----

struct Choir {
    int voices;
    float cents, attack, release, dark, bright, vibrato;
};

Samples saws(const Note& note, Random& random, const Choir& how) {
    Samples sound(samplesOf(note.length + how.release));
    std::vector<Saw> voices(static_cast<size_t>(how.voices));
    Samples tuned;
    for (size_t v = 0; v < voices.size(); v++) {
        voices[v].phase = random.unit();
        const float off = voices.size() > 1 ? 2 * static_cast<float>(v) / static_cast<float>(voices.size() - 1) - 1 : 0;
        tuned.push_back(note.frequency * std::exp2(off * how.cents / 1200));
    }
    Filter soft = Filter::lowPass(how.dark + (how.bright - how.dark) * note.strength), again = soft;
    const float pace = random.range(5.0f, 5.8f);
    for (size_t i = 0; i < sound.size(); i++) {
        const float time = static_cast<float>(i) / rate;
        const float waver = 1 + how.vibrato * std::clamp((time - 0.15f) * 4, 0.0f, 1.0f) * wave(time * pace) * 0.0058f;
        float sum = 0;
        for (size_t v = 0; v < voices.size(); v++) sum += voices[v].next(tuned[v] * waver);
        sound[i] = again(soft(sum)) / std::sqrt(static_cast<float>(how.voices)) *
                   swell(time, note.length, how.attack, how.release) * note.strength;
    }
    return sound;
}
Samples fiddle(const Note& note, Random& random) { return saws(note, random, {3, 7, 0.07f, 0.12f, 2400, 5600, 1}); }
Samples strings(const Note& note, Random& random) { return saws(note, random, {5, 9, 0.35f, 0.6f, 1400, 3000, 0.5f}); }
Samples shortStrings(const Note& note, Random& random) {
    Samples sound = saws({note.frequency, 0.09f, note.strength}, random, {4, 9, 0.012f, 0.16f, 2200, 7500, 0});
    for (size_t i = 0; i < sound.size(); i++) sound[i] *= 1.3f * fade(static_cast<float>(i) / rate, 0.12f);
    return sound;
}

Samples horn(const Note& note, Random& random) {
    Samples sound(samplesOf(note.length + 0.2f));
    Saw voices[3];
    for (Saw& voice : voices) voice.phase = random.unit();
    Filter open = Filter::lowPass(note.frequency), again = open;
    float level = 0;
    for (size_t i = 0; i < sound.size(); i++) {
        const float time = static_cast<float>(i) / rate;
        level = swell(time, note.length, 0.055f, 0.16f) * (0.82f + 0.18f * fade(time, 0.12f));
        if (i % 32 == 0) {
            const Filter now =
                Filter::lowPass(note.frequency * (1 + 5 * level * (0.35f + 0.65f * note.strength)), 0.9f);
            open.become(now), again.become(now);
        }
        const float sum = voices[0].next(note.frequency * 0.9985f) + voices[1].next(note.frequency) +
                          voices[2].next(note.frequency * 1.002f);
        sound[i] = again(open(sum)) * 0.5f * level * note.strength;
    }
    return sound;
}

// ---- Wind and voices ----

Samples flute(const Note& note, Random& random) {
    Samples sound(samplesOf(note.length + 0.12f));
    Filter breath = Filter::band(note.frequency, 6), puff = Filter::band(note.frequency * 2, 2);
    float phase = 0;
    for (size_t i = 0; i < sound.size(); i++) {
        const float time = static_cast<float>(i) / rate;
        const float waver = std::clamp((time - 0.2f) * 5, 0.0f, 1.0f) * wave(time * 5) * 0.0064f; // 11 cents
        phase += note.frequency * (1 + waver) / rate;
        const float level = swell(time, note.length, 0.045f, 0.1f) * (1 + 14 * waver);
        const float air = noise(random);
        sound[i] = note.strength * (level * (wave(phase) + (0.14f + 0.16f * note.strength) * wave(2 * phase) +
                                             0.07f * wave(3 * phase) + 0.5f * breath(air)) +
                                    0.7f * fade(time, 0.025f) * puff(air));
    }
    return sound;
}

Samples choir(const Note& note, Random& random) {
    Samples sound = saws(note, random, {5, 14, 0.28f, 0.5f, 6000, 6000, 1});
    Filter vowel[] = {Filter::band(700, 6), Filter::band(1150, 8), Filter::band(2750, 9), Filter::band(3500, 9)};
    constexpr float loud[] = {1, 0.6f, 0.22f, 0.12f};
    for (float& sample : sound) {
        const float source = sample + 0.03f * noise(random) * std::abs(sample);
        sample = 0.25f * source;
        for (int i = 0; i < 4; i++) sample += 2 * loud[i] * vowel[i](source);
    }
    return sound;
}

// ---- What is struck ----

Samples drum(const Note& note, Random& random) { // the note is the tone after the blow
    Samples sound(samplesOf(0.7f));
    constexpr float partials[] = {1, 1.59f, 2.14f, 2.65f, 3.6f, 4.9f}, loud[] = {0.8f, 0.6f, 0.5f, 0.4f, 0.4f, 0.3f};
    Filter skin = Filter::band(620, 0.8f), stick = Filter::band(2200, 0.8f);
    float phase = 0;
    for (size_t i = 0; i < sound.size(); i++) {
        const float time = static_cast<float>(i) / rate;
        phase += note.frequency * (1 + 0.7f * fade(time, 0.025f)) / rate;
        float sum = 0;
        for (int p = 0; p < 6; p++)
            sum += loud[p] * wave(phase * partials[p]) * fade(time, 0.16f / std::sqrt(partials[p]));
        const float air = noise(random);
        sound[i] = note.strength * (sum + note.strength * (4 * fade(time, 0.035f) * skin(air) +
                                                           0.9f * fade(time, 0.008f) * stick(air)));
    }
    return sound;
}

Samples noisy(const Note& note, Random& random, float low, float seconds, float tone) {
    Samples sound(samplesOf(seconds * 6));
    Filter high = Filter::highPass(low);
    for (size_t i = 0; i < sound.size(); i++) {
        const float time = static_cast<float>(i) / rate;
        sound[i] = note.strength * (0.5f * high(noise(random)) * fade(time, seconds) * std::min(1.0f, time / 0.002f) +
                                    tone * wave(190 * time) * fade(time, 0.05f));
    }
    return sound;
}
Samples snare(const Note& note, Random& random) { return noisy(note, random, 1300, 0.07f, 0.5f); }
Samples shaker(const Note& note, Random& random) { return noisy(note, random, 5200, 0.03f, 0); }
Samples brush(const Note& note, Random& random) { return noisy(note, random, note.frequency * 3, 0.04f, 0); }

Samples ringing(const Note& note, std::initializer_list<std::array<float, 3>> partials, float click, Random& random) {
    float longest = 0;
    for (auto& partial : partials) longest = std::max(longest, partial[2]);
    Samples sound(samplesOf(longest * 6));
    Filter snap = Filter::band(3200, 1);
    for (size_t i = 0; i < sound.size(); i++) {
        const float time = static_cast<float>(i) / rate;
        for (auto [tone, volume, seconds] : partials)
            sound[i] += volume * wave(note.frequency * tone * time) * fade(time, seconds);
        sound[i] = note.strength *
                   (sound[i] * std::min(1.0f, time / 0.001f) + click * fade(time, 0.006f) * snap(noise(random)));
    }
    return sound;
}
Samples wood(const Note& note, Random& random) {
    return ringing(note, {{1, 1, 0.09f}, {3.93f, 0.35f, 0.03f}}, 0.8f, random);
}
Samples bell(const Note& note, Random& random) {
    return ringing(note, {{1, 1, 0.6f}, {2.76f, 0.5f, 0.3f}, {5.4f, 0.25f, 0.1f}}, 0.1f, random);
}

Samples wind(const Note& note, Random& random) { // swells to the middle of the note
    Samples sound(samplesOf(note.length));
    Filter air = Filter::band(note.frequency * 1.5f, 1.2f);
    for (size_t i = 0; i < sound.size(); i++) {
        const float share = static_cast<float>(i) / static_cast<float>(sound.size());
        if (i % 64 == 0) air.become(Filter::band(note.frequency * (0.8f + 2.4f * share), 1.2f));
        sound[i] = note.strength * air(noise(random)) * std::sin(share * pi) * 0.8f;
    }
    return sound;
}

const std::map<std::string, Instrument>& all() {
    static const std::map<std::string, Instrument> known = {
        {"lute", {lute, 0.3f}},      {"harp", {harp, 0.4f}},       {"bass", {bass, 0.1f}},
        {"fiddle", {fiddle, 0.35f}}, {"strings", {strings, 0.4f}}, {"short", {shortStrings, 0.3f}},
        {"horn", {horn, 0.4f}},      {"flute", {flute, 0.35f}},    {"choir", {choir, 0.5f}},
        {"drum", {drum, 0.25f}},     {"snare", {snare, 0.25f}},    {"shaker", {shaker, 0.15f}},
        {"brush", {brush, 0.15f}},   {"wood", {wood, 0.2f}},       {"bell", {bell, 0.4f}},
        {"wind", {wind, 0.4f}},
    };
    return known;
}

} // namespace

bool isInstrument(const std::string& name) { return all().contains(name); }

const Instrument& instrumentNamed(const std::string& name) {
    if (!isInstrument(name)) throw engine::FormatError("There is no instrument \"" + name + "\"");
    return all().at(name);
}
