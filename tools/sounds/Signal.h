#pragma once

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <vector>

// Tools to compute sounds sample by sample.

constexpr int rate = 44100;
constexpr float pi = 3.14159265f;
using Samples = std::vector<float>;

struct Stereo {
    Samples left, right;

    size_t size() const { return left.size(); }
    void resize(size_t size) { left.resize(size), right.resize(size); }
    void add(size_t at, const Samples& sound, float volume, float place) { // place: -1 is left, 1 is right
        if (at + sound.size() > size()) resize(at + sound.size());
        const float toLeft = volume * std::min(1.0f, 1 - place), toRight = volume * std::min(1.0f, 1 + place);
        for (size_t i = 0; i < sound.size(); i++)
            left[at + i] += sound[i] * toLeft, right[at + i] += sound[i] * toRight;
    }
    void add(const Stereo& sound, float volume) {
        resize(std::max(size(), sound.size()));
        for (size_t i = 0; i < sound.size(); i++)
            left[i] += sound.left[i] * volume, right[i] += sound.right[i] * volume;
    }
};

inline size_t samplesOf(float seconds) { return static_cast<size_t>(std::max(seconds, 0.0f) * rate); }
inline float wave(float phase) { return std::sin(phase * 2 * pi); }
inline float fade(float time, float seconds) { return std::exp(-time / seconds); }

// A second-order filter (biquad).
class Filter {
public:
    static Filter lowPass(float frequency, float q = 0.707f) { return make(frequency, q, 0); }
    static Filter highPass(float frequency, float q = 0.707f) { return make(frequency, q, 1); }
    static Filter band(float frequency, float q) { return make(frequency, q, 2); }

    float operator()(float x) {
        const double y = b0 * x + z1;
        z1 = b1 * x - a1 * y + z2;
        z2 = b2 * x - a2 * y;
        return static_cast<float>(y);
    }
    void become(const Filter& other) { // keeps the state, so that the frequency can change while a sound plays
        b0 = other.b0, b1 = other.b1, b2 = other.b2, a1 = other.a1, a2 = other.a2;
    }

    double b0 = 1, b1 = 0, b2 = 0, a1 = 0, a2 = 0;

private:
    static Filter make(float frequency, float q, int kind) {
        const double w = 2 * M_PI * std::clamp(frequency, 10.0f, rate * 0.45f) / rate;
        const double alpha = std::sin(w) / (2 * q), cosine = std::cos(w), a0 = 1 + alpha;
        Filter f;
        f.a1 = -2 * cosine / a0, f.a2 = (1 - alpha) / a0;
        if (kind == 0) f.b0 = f.b2 = (1 - cosine) / 2 / a0, f.b1 = (1 - cosine) / a0;
        else if (kind == 1) f.b0 = f.b2 = (1 + cosine) / 2 / a0, f.b1 = -(1 + cosine) / a0;
        else f.b0 = alpha / a0, f.b1 = 0, f.b2 = -alpha / a0;
        return f;
    }
    double z1 = 0, z2 = 0;
};

// A sawtooth wave with rounded corners: sharp ones would add false tones, since samples cannot show them exactly.
class Saw {
public:
    float next(float frequency) {
        const float step = frequency / rate;
        phase += step;
        if (phase >= 1) phase -= 1;
        float value = 2 * phase - 1;
        if (phase < step) value -= corner(phase / step);
        else if (phase > 1 - step) value -= corner((phase - 1) / step);
        return value;
    }
    float phase = 0;

private:
    static float corner(float t) { return t > 0 ? 2 * t - t * t - 1 : t * t + 2 * t + 1; }
};
