/*
 * Measures and evens out the loudness of finished sounds and converts them to and from Ogg Vorbis.
 * Reaching a wanted loudness builds on the rest: `loudnessOf` measures, a plain gain corrects the
 * difference, and `limit` then turns down the peaks, repeatedly, since each step disturbs the
 * other. Functions that take `mono` look at the left side only when it is set, so both sides
 * should then be alike. No state is kept between calls.
 */
#include "tools/sounds/Mixing.h"

#include <vorbis/vorbisenc.h>

#include <array>

#include "engine/base/Error.h"
#include "engine/base/Random.h"
#include "engine/sound/Decoder.h"

void compress(Stereo& sound, bool loops) {
    // The level follows louder sound within about 10 ms and softer sound within about 250 ms, so
    // the gain does not flutter.
    const float quick = 1 - std::exp(-1 / (0.01f * rate)), slow = 1 - std::exp(-1 / (0.25f * rate));
    double mean = 0;
    for (size_t i = 0; i < sound.size(); i++) mean += sound.left[i] * sound.left[i] + sound.right[i] * sound.right[i];
    const float usual = static_cast<float>(std::sqrt(mean / static_cast<double>(std::max<size_t>(sound.size(), 1))));
    float level = 0;
    // A loop runs through once just to find the level at its end. The second pass starts from
    // there, so the gain does not jump where the loop repeats.
    for (int pass = loops ? 0 : 1; pass < 2; pass++)
        for (size_t i = 0; i < sound.size(); i++) {
            const float now = std::hypot(sound.left[i], sound.right[i]);
            level += (now > level ? quick : slow) * (now - level);
            // Above the usual level, 40 % of the excess in dB is removed: 6 dB too loud becomes
            // about 3.6 dB. Silence has level 0 and keeps the gain 1. Both sides get the same
            // gain, so nothing moves to the left or right.
            const float gain = level > usual ? std::pow(level / usual, -0.4f) : 1;
            if (pass == 1) sound.left[i] *= gain, sound.right[i] *= gain;
        }
}

// ---- Loudness ----

float loudnessOf(const Stereo& sound, bool mono, bool whole) {
    auto shelf = [] { // raises high tones, which sound louder since the listener's head reflects them
        const double k = std::tan(M_PI * 1681.974450955533 / rate), q = 0.7071752369554196;
        const double high = std::pow(10, 3.999843853973347 / 20), band = std::pow(high, 0.4996667741545416);
        const double a0 = 1 + k / q + k * k;
        Filter f;
        f.b0 = (high + band * k / q + k * k) / a0, f.b1 = 2 * (k * k - high) / a0;
        f.b2 = (high - band * k / q + k * k) / a0, f.a1 = 2 * (k * k - 1) / a0, f.a2 = (1 - k / q + k * k) / a0;
        return f;
    };
    // Takes away very low tones, which add power but are hardly heard.
    auto low = [] {
        const double k = std::tan(M_PI * 38.13547087602444 / rate), q = 0.5003270373238773, a0 = 1 + k / q + k * k;
        Filter f;
        f.b0 = 1, f.b1 = -2, f.b2 = 1, f.a1 = 2 * (k * k - 1) / a0, f.a2 = (1 - k / q + k * k) / a0;
        return f;
    };
    const size_t block = samplesOf(0.4f), step = block / 4;
    // The spare entries give even a very short or empty sound full blocks. The missing part counts
    // as silence, so a steady 0.1 s measures about 6 dB softer than 0.4 s of the same.
    std::vector<double> power(sound.size() / step + 5); // sum of squares of each tenth of a second
    for (const Samples* side : {&sound.left, &sound.right}) {
        if (mono && side == &sound.right) break;
        // New filters for each side, since they carry earlier samples along. The powers of both
        // sides are added, so a sound counted as stereo with equal sides is 3 dB louder than as
        // mono.
        Filter first = shelf(), second = low();
        for (size_t i = 0; i < sound.size(); i++) {
            const double heard = second(first((*side)[i]));
            power[i / step] += heard * heard;
        }
    }
    std::vector<double> blocks;
    for (size_t i = 0; i + 4 <= power.size(); i++)
        blocks.push_back((power[i] + power[i + 1] + power[i + 2] + power[i + 3]) / static_cast<double>(block));
    // The lower bound avoids the logarithm of 0 and gives silence about -120.7.
    auto lufs = [](double mean) { return -0.691 + 10 * std::log10(std::max(mean, 1e-12)); };
    if (!whole) return static_cast<float>(lufs(*std::max_element(blocks.begin(), blocks.end())));
    double gate = -70, mean = 0;
    // The first pass leaves out silence, the second one also what is 10 dB softer than the mean.
    for (int pass = 0; pass < 2; pass++) {
        double sum = 0;
        int count = 0;
        for (double one : blocks)
            if (lufs(one) > gate) sum += one, count++;
        mean = count ? sum / count : 0;
        // After the first pass, a mean of -20 LUFS leaves out blocks below -30, so pauses do not
        // pull down the result.
        gate = lufs(mean) - 10;
    }
    return static_cast<float>(lufs(mean));
}

float peakOf(const Stereo& sound) {
    // Not 0, so that silence gives -120 dB instead of minus infinity.
    float peak = 1e-6f;
    for (const Samples* side : {&sound.left, &sound.right})
        for (float sample : *side) peak = std::max(peak, std::abs(sample));
    return 20 * std::log10(peak);
}

static void limit(Stereo& sound, float highest) { // turns the sound down around each peak above `highest`
    const size_t ahead = samplesOf(0.002f), count = sound.size();
    Samples gain(count, 1);
    for (size_t i = 0; i < count; i++) {
        const float peak = std::max(std::abs(sound.left[i]), std::abs(sound.right[i]));
        if (peak <= highest) continue;
        // Spreads the lower gain 2 ms to both sides of the peak. Where peaks lie close together,
        // the strongest reduction wins. With `highest` 0.5, a peak of 0.8 gets the gain 0.625.
        for (size_t n = i >= ahead ? i - ahead : 0; n < std::min(count, i + ahead); n++)
            gain[n] = std::min(gain[n], highest / peak);
    }
    const float back = 1 - std::exp(-1 / (0.04f * rate));
    float now = 1;
    for (size_t i = 0; i < count; i++) {
        // Drops at once but recovers over about 40 ms. `now` never exceeds gain[i], which is what
        // holds the peaks down.
        now = gain[i] < now ? gain[i] : now + back * (gain[i] - now);
        sound.left[i] *= now, sound.right[i] *= now;
    }
}

void makeAsLoudAs(float wanted, Stereo& sound, bool mono, bool whole) {
    const float by = std::pow(10.0f, (wanted - loudnessOf(sound, mono, whole)) / 20);
    for (Samples* side : {&sound.left, &sound.right})
        for (float& sample : *side) sample *= by;
}

void makeAsLoudAs(float wanted, Stereo& sound, bool mono, bool whole, float highestPeak) {
    for (int pass = 0; pass < 8; pass++) { // turning down the peaks makes the sound softer again, less each time
        makeAsLoudAs(wanted, sound, mono, whole);
        // Comes last in each pass, so the limit on the peaks holds in the end, even if the sound
        // then stays a little softer than wanted.
        limit(sound, std::pow(10.0f, highestPeak / 20));
    }
}

// ---- Files ----

std::string encode(const Stereo& sound, bool mono) {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, mono ? 1 : 2, rate, 0.3f) != 0) throw engine::Error("There is no encoder");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_block block;
    vorbis_analysis_init(&state, &info);
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);
    std::string bytes;
    ogg_page page;
    // Copies a page at once, since its memory belongs to the stream and is reused for later pages.
    auto take = [&] {
        bytes.append(reinterpret_cast<char*>(page.header), static_cast<size_t>(page.header_len));
        bytes.append(reinterpret_cast<char*>(page.body), static_cast<size_t>(page.body_len));
    };
    ogg_packet packets[3];
    vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
    // The three header packets must come first. Flushing them lets the audio begin on a new page,
    // as Vorbis demands.
    for (auto& packet : packets) ogg_stream_packetin(&stream, &packet);
    while (ogg_stream_flush(&stream, &page)) take();

    for (size_t from = 0;; from += 1024) {
        const size_t count = from < sound.size() ? std::min<size_t>(1024, sound.size() - from) : 0;
        if (count > 0) {
            float** buffer = vorbis_analysis_buffer(&state, 1024);
            std::copy_n(&sound.left[from], count, buffer[0]);
            if (!mono) std::copy_n(&sound.right[from], count, buffer[1]);
        }
        // The buffer has room for 1024 samples, but only `count` of them are valid. For 2048
        // samples, this is called with 1024, 1024 and 0.
        vorbis_analysis_wrote(&state, static_cast<int>(count)); // 0 ends the stream
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) take();
            }
        }
        // Leaves only after the blocks released by the end of the stream have been written.
        if (count == 0) break;
    }
    while (ogg_stream_flush(&stream, &page)) take();
    // The block and the state refer to what was set up before them, so they are cleared first and
    // `info` last.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return bytes;
}

Stereo decode(const std::string& file, bool& mono) {
    auto decoder = engine::Decoder::open(file);
    mono = decoder->channels == 1;
    Stereo sound;
    std::array<int16_t, 4096> part;
    // Samples of both sides alternate, left first. Choosing the side by `i` requires that each
    // read begins with a left sample.
    while (const size_t count = decoder->read(part.data(), part.size()))
        for (size_t i = 0; i < count; i++)
            (mono || i % 2 == 0 ? sound.left : sound.right).push_back(part[i] / 32768.0f);
    // Fills both sides, so that callers can treat the sound as stereo.
    if (mono) sound.right = sound.left;
    return sound;
}
