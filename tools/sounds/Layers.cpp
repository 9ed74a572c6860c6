/*
 * Turns the text of a layer into samples. `playLayer` splits the text into tones and named values,
 * picks the function for the layer's name from a table, lets it compute the sound once, and adds a
 * copy at each time in at=. The functions keep no state between calls: each gets the parsed
 * `Layer` and a source of random numbers and returns new samples. An unknown name makes
 * `playLayer` throw, so `isLayer` should be asked first.
 */
#include "tools/sounds/Layers.h"

#include <array>
#include <map>

#include "engine/base/Error.h"
#include "engine/base/Text.h"

using engine::Random;

namespace {

struct Sweep { // a tone that changes to another one
    float from = 0, to = 0;
    // Moves by equal ratios, not equal steps in hertz: halfway from 900 to 300 is about 520, not
    // 600. `from` must not be 0, since it divides.
    float at(float share) const { return from * std::pow(to / from, share); }
};

struct Layer {
    std::vector<Sweep> tones;
    std::map<std::string, std::string> named;

    float number(const char* name, float otherwise) const {
        auto found = named.find(name);
        return found == named.end() ? otherwise : engine::toFloat(found->second);
    }
    // The first tone, which `playLayer` guarantees to exist.
    Sweep tone() const { return tones.at(0); }
    float seconds() const { return number("for", 0.1f); }
};

float noise(Random& random) { return random.range(-1.0f, 1.0f); }
float time(size_t sample) { return static_cast<float>(sample) / rate; }

Samples body(const Layer& layer, Random&) {
    const float seconds = layer.seconds();
    Samples sound(samplesOf(seconds * 6));
    float phase = 0;
    for (size_t i = 0; i < sound.size(); i++) {
        // The phase is summed up sample by sample. Multiplying the changing tone by the time would
        // bend the pitch wrongly. The sweep ends after `seconds`, and the rest of the sound stays
        // at the last tone: with for=0.07, the tone arrives at 0.07 s and fades on until 0.42 s.
        phase += layer.tone().at(std::min(1.0f, time(i) / seconds)) / rate;
        sound[i] = wave(phase) * fade(time(i), seconds) * std::min(1.0f, time(i) / 0.001f);
    }
    return sound;
}

Samples crack(const Layer& layer, Random& random) {
    const float seconds = layer.seconds(), q = 1 / layer.number("wide", 1);
    Samples sound(samplesOf(seconds * 5));
    Filter band = Filter::band(layer.tone().from, q);
    for (size_t i = 0; i < sound.size(); i++) {
        // The sweep takes twice `seconds`, while the fade uses half of it. With for=0.1, the band
        // arrives at 0.2 s and the sound ends at 0.5 s. Computing a new filter every 64 samples is
        // cheaper than for each one.
        if (i % 64 == 0) band.become(Filter::band(layer.tone().at(std::min(1.0f, time(i) / seconds / 2)), q));
        sound[i] = 2 * band(noise(random)) * fade(time(i), seconds / 2) * std::min(1.0f, time(i) / 0.0006f);
    }
    return sound;
}

Samples ring(const Layer& layer, Random& random) {
    const float seconds = layer.seconds();
    Samples sound(samplesOf(seconds * 3));
    float volume = 1;
    for (auto& tone : layer.tones) {
        // Each further tone is softer and also fades sooner. With for=0.28, the first fades with
        // 0.14 s and the second, at volume 0.72, with about 0.116 s. The random phases keep the
        // tones from all starting at the same point of their waves.
        const float phase = random.unit(), decay = seconds / 2 * (0.4f + 0.6f * volume);
        for (size_t i = 0; i < sound.size(); i++)
            sound[i] +=
                volume * wave(tone.from * time(i) + phase) * fade(time(i), decay) * std::min(1.0f, time(i) / 0.001f);
        volume *= 0.72f;
    }
    return sound;
}

// Rises with the square of the share, then drops to zero within the last twelfth. The highest
// value is about 0.84, at 11/12 of the sound.
float growing(float share) { return share * share * std::min(1.0f, (1 - share) * 12); }

Samples rush(const Layer& layer, Random& random) {
    Samples sound(samplesOf(layer.seconds()));
    Filter band = Filter::band(layer.tone().from, 1);
    for (size_t i = 0; i < sound.size(); i++) {
        const float share = static_cast<float>(i) / static_cast<float>(sound.size());
        if (i % 64 == 0) band.become(Filter::band(layer.tone().at(share), 1 / layer.number("wide", 1)));
        sound[i] = 2 * band(noise(random)) * growing(share);
    }
    return sound;
}

Samples hum(const Layer& layer, Random&) {
    Samples sound(samplesOf(layer.seconds()));
    Saw saws[4];
    Filter soft = Filter::lowPass(500);
    for (size_t i = 0; i < sound.size(); i++) {
        float sum = 0;
        // Each tone needs its own `Saw`, which keeps its phase. Tones after the fourth are
        // ignored.
        for (size_t n = 0; n < layer.tones.size() && n < 4; n++) sum += saws[n].next(layer.tones[n].from);
        sound[i] = soft(sum) * growing(static_cast<float>(i) / static_cast<float>(sound.size()));
    }
    return sound;
}

// Adds up many short sounds at random times, each with its own volume and a tone from somewhere on
// the sweep. `one` gets that tone and the time since its own beginning, and must have faded out by
// `longest` seconds, where it is cut off.
template <class F>
Samples strewn(const Layer& layer, Random& random, float longest, F one) {
    // The extra `longest` leaves room for a sound that begins at the very end.
    Samples sound(samplesOf(layer.seconds() + longest));
    // Rounds down: rate=45 for=0.5 gives 22 sounds.
    const int count = static_cast<int>(layer.number("rate", 40) * layer.seconds());
    for (int n = 0; n < count; n++) {
        const size_t begin = samplesOf(random.range(0.0f, layer.seconds()));
        const float volume = random.range(0.2f, 1.0f), tone = layer.tone().at(random.unit());
        for (size_t i = 0; begin + i < sound.size() && i < samplesOf(longest); i++)
            sound[begin + i] += volume * one(tone, time(i));
    }
    return sound;
}

Samples crackle(const Layer& layer, Random& random) {
    return strewn(layer, random, 0.02f,
                  [&](float tone, float at) { return wave(tone * at) * noise(random) * fade(at, 0.003f); });
}
Samples drops(const Layer& layer, Random& random) {
    return strewn(layer, random, 0.07f, [](float tone, float at) {
        // The factor in the phase makes the pitch rise to tone * (1 + 8 * at), so a drop of 500 Hz
        // reaches 780 Hz after 0.07 s.
        return wave(tone * at * (1 + 4 * at)) * fade(at, 0.018f) * std::min(1.0f, at / 0.002f);
    });
}

Samples air(const Layer& layer, Random& random) {
    constexpr float overlap = 1; // seconds in which the end of a loop fades into its beginning
    // The result is one second longer than for=. That last second has to be mixed into the
    // beginning of the loop: with for=12, second 12 to 13 lies over second 0 to 1.
    const float seconds = layer.seconds() + overlap;
    Samples sound(samplesOf(seconds));
    Filter band = Filter::band(layer.tone().from, 1 / layer.number("wide", 1));
    float gust = random.unit(), next = random.unit();
    for (size_t i = 0; i < sound.size(); i++) {
        if (i % samplesOf(1.3f) == 0) next = random.unit();
        // Follows the target, which changes every 1.3 s, with a delay of about 0.7 s, so the wind
        // never jumps. The same value moves both the tone and the volume.
        gust += (next - gust) / (0.7f * rate);
        if (i % 64 == 0) band.become(Filter::band(layer.tone().at(gust), 1 / layer.number("wide", 1)));
        // Where end and beginning overlap, the two edges add up to 1. The square root below makes
        // their powers add up to 1, which keeps the loudness of unrelated noises even.
        const float edge = std::min({1.0f, time(i) / overlap, (seconds - time(i)) / overlap});
        sound[i] = 2 * band(noise(random)) * (0.4f + 0.6f * gust) * std::sqrt(std::max(0.0f, edge));
    }
    return sound;
}

Samples voice(const Layer& layer, Random& random) {
    static const std::map<char, std::array<float, 3>> vowels = {
        {'a', {730, 1090, 2440}}, {'e', {530, 1840, 2480}}, {'i', {290, 2290, 3010}},
        {'o', {500, 840, 2410}},  {'u', {320, 800, 2240}},
    };
    const auto spoken = layer.named.contains("vowels") ? layer.named.at("vowels") : std::string("a>u");
    // Only the first and the last letter count, so "a" alone holds one vowel. Any letter outside
    // the table throws.
    const auto &first = vowels.at(spoken.front()), &last = vowels.at(spoken.back());
    const float size = layer.number("size", 1), breath = layer.number("breath", 0.2f);
    Samples sound(samplesOf(layer.seconds()));
    Saw saw;
    float waver = 0; // random changes of pitch, since no voice is quite steady
    std::array<Filter, 3> mouth;
    Filter soft = Filter::lowPass(5200);
    for (size_t i = 0; i < sound.size(); i++) {
        const float share = static_cast<float>(i) / static_cast<float>(sound.size());
        if (i % 64 == 0)
            for (size_t n = 0; n < 3; n++) {
                // Each filter glides by equal ratios: the second one is near 934 Hz halfway from a
                // to u. `size` moves these filters but not the pitch of the voice.
                const float tone = first[n] * std::pow(last[n] / first[n], share) / size;
                mouth[n].become(Filter::band(tone, n == 0 ? 5.0f : 7.0f));
            }
        waver += 0.002f * (noise(random) - waver);
        // Lifts the pitch by up to 14 %, highest at 17.5 % of the sound and back to normal at 35
        // %.
        const float rising = 1 + 0.14f * std::sin(std::min(1.0f, share / 0.35f) * pi);
        // The breath starts five times as strong and settles within 25 ms: breath=0.2 goes from 2
        // to 0.4.
        const float air = breath * (2 + 8 * (1 - std::min(1.0f, time(i) / 0.025f)));
        const float source = saw.next(layer.tone().at(share) * rising * (1 + 0.6f * waver)) + air * noise(random);
        const float shape = std::min(1.0f, share / 0.07f) * std::pow(1 - share, 1.4f);
        sound[i] = soft(mouth[0](source) + 0.6f * mouth[1](source) + 0.25f * mouth[2](source)) * shape * 3;
    }
    return sound;
}

const std::map<std::string, Samples (*)(const Layer&, Random&)> layers = {
    {"body", body},       {"crack", crack}, {"ring", ring},   {"rush", rush}, {"hum", hum},
    {"crackle", crackle}, {"drops", drops}, {"voice", voice}, {"air", air},
};

} // namespace

bool isLayer(const std::string& name) { return layers.contains(name); }

Samples playLayer(const std::string& name, const std::string& text, float pitch, Random& random) {
    Layer layer;
    for (auto& word : engine::split(text, ' ')) {
        if (word.empty()) continue;
        // This test must come before the one for '>', since values such as vowels=a>u contain that
        // sign too.
        if (const size_t equal = word.find('='); equal != word.npos) {
            layer.named[word.substr(0, equal)] = word.substr(equal + 1);
            continue;
        }
        const size_t to = word.find('>');
        // `pitch` scales the tones but not the times, so a higher layer lasts just as long.
        const float from = engine::toFloat(word.substr(0, to)) * pitch;
        layer.tones.push_back({from, to == word.npos ? from : engine::toFloat(word.substr(to + 1)) * pitch});
    }
    if (layer.tones.empty()) throw engine::FormatError("\"" + name + "\" needs a tone");
    const Samples sound = layers.at(name)(layer, random);
    Samples placed;
    const auto times = layer.named.contains("at") ? layer.named.at("at") : std::string("0");
    for (auto& at : engine::split(times, ',')) {
        const size_t begin = samplesOf(engine::toFloat(at));
        // Grows only when needed and fills with zeros, so the times may come in any order and the
        // copies may overlap.
        placed.resize(std::max(placed.size(), begin + sound.size()));
        for (size_t i = 0; i < sound.size(); i++) placed[begin + i] += sound[i];
    }
    return placed;
}
