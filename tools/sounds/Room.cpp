// The echo of a room: each sound is convolved with the room's impulse response.
#include <complex>

#include "engine/base/Random.h"
#include "tools/sounds/Mixing.h"

namespace {

using Spectrum = std::vector<std::complex<float>>;

void transform(Spectrum& values, bool back) { // Fourier transform in place; the size must be a power of two
    const size_t size = values.size();
    for (size_t i = 1, j = 0; i < size; i++) {
        size_t bit = size / 2;
        for (; j & bit; bit /= 2) j ^= bit;
        j ^= bit;
        if (i < j) std::swap(values[i], values[j]);
    }
    for (size_t width = 2; width <= size; width *= 2) {
        const double angle = (back ? 2 : -2) * M_PI / static_cast<double>(width);
        Spectrum turns(width / 2);
        for (size_t i = 0; i < turns.size(); i++)
            turns[i] = std::polar(1.0, angle * static_cast<double>(i)); // multiplying step by step would be less exact
        for (size_t begin = 0; begin < size; begin += width)
            for (size_t i = 0; i < width / 2; i++) {
                const auto a = values[begin + i], b = values[begin + i + width / 2] * turns[i];
                values[begin + i] = a + b, values[begin + i + width / 2] = a - b;
            }
    }
}

// Returns the impulse response of a room: single reflections from the walls, then a dense echo that gets darker while
// it fades. `ear` is the seed, since each ear hears a different echo.
Samples answerOf(float seconds, uint64_t ear) {
    engine::Random random(ear);
    Samples answer(samplesOf(0.03f + seconds * 1.1f));
    const float far = 0.008f + 0.005f * std::min(seconds, 3.0f); // seconds until the first reflection
    float time = far;
    for (int wall = 0; wall < 12; wall++) {
        answer[samplesOf(time)] += (random.chance(0.5f) ? 1.0f : -1.0f) * far / time;
        time += random.range(0.2f, 0.6f) * far;
    }
    const float begins = far * 2, dense = 0.09f / std::sqrt(seconds);
    Filter dark = Filter::lowPass(3000), high = Filter::highPass(180), again = high;
    for (size_t i = 0; i < answer.size(); i++) {
        const float at = static_cast<float>(i) / rate;
        const float air = random.range(-1.0f, 1.0f), warm = dark(air);
        const float grown = std::clamp((at - begins) / (2 * far), 0.0f, 1.0f);
        answer[i] += dense * grown * (warm * fade(at, seconds / 6.9f) + 0.6f * (air - warm) * fade(at, seconds / 14));
        answer[i] = again(high(answer[i])) * std::min(1.0f, static_cast<float>(answer.size() - i) / 2000);
    }
    double power = 0;
    for (float sample : answer) power += static_cast<double>(sample) * sample;
    const double wanted = 0.29 * std::pow(seconds, 0.75); // larger rooms echo louder
    for (float& sample : answer) sample *= static_cast<float>(std::sqrt(wanted / power));
    return answer;
}

Samples convolved(const Samples& sound, const Samples& answer) {
    size_t size = 4096;
    while (size < 4 * answer.size()) size *= 2;
    const size_t step = size - answer.size();
    Spectrum room(answer.begin(), answer.end());
    room.resize(size);
    transform(room, false);
    Samples whole(sound.size() + answer.size());
    for (size_t begin = 0; begin < sound.size(); begin += step) {
        Spectrum part(size);
        for (size_t i = 0; i < std::min(step, sound.size() - begin); i++) part[i] = sound[begin + i];
        transform(part, false);
        for (size_t i = 0; i < size; i++) part[i] *= room[i] / static_cast<float>(size);
        transform(part, true);
        for (size_t i = 0; i < std::min(size, whole.size() - begin); i++) whole[begin + i] += part[i].real();
    }
    return whole;
}

} // namespace

void addRoom(Stereo& sound, const Stereo& sent, float seconds, bool loops) {
    if (seconds <= 0) return;
    auto heardBy = [&](const Samples& near, const Samples& far, uint64_t ear) {
        Samples heard(near.size());
        for (size_t i = 0; i < heard.size(); i++) heard[i] = 0.85f * near[i] + 0.35f * far[i];
        return convolved(heard, answerOf(seconds, ear));
    };
    const Samples left = heardBy(sent.left, sent.right, 1), right = heardBy(sent.right, sent.left, 2);
    const size_t length = sound.size();
    if (!loops) sound.resize(std::max(length, left.size()));
    for (size_t i = 0; i < left.size(); i++) { // in a loop, the echo of the end is heard at the beginning
        sound.left[loops ? i % length : i] += left[i];
        sound.right[loops ? i % length : i] += right[i];
    }
}
