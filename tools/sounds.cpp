// Plays the scores in content/scores and writes each piece as a sound:
//
//     sounds CONTENT-FOLDER
//
//     [music/Title]  beat=0.32 room=0.4       a piece: seconds of a beat, how much it echoes
//     harp  0.5 -0.3 : G3 B3 D4*2 - (E4 G4)*2  instrument, volume, place from -1 to 1, notes with their beats
//
// "-" rests, notes in brackets sound together, "x3 ( ... )" around a part of a line is written with {3 ... }.
#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <functional>
#include <map>

#include "engine/base/Error.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"

using namespace engine;

namespace {

constexpr int rate = 44100;
constexpr float pi = 3.14159265f;

struct Stereo {
    std::vector<float> left, right;
    void add(size_t at, float sample, float place) {
        if (at >= left.size()) left.resize(at + 1), right.resize(at + 1);
        left[at] += sample * std::min(1.0f, 1 - place);
        right[at] += sample * std::min(1.0f, 1 + place);
    }
};

// ---- Instruments: a sample of a note at a time, with its length as it is written ----

float tone(float phase) { return std::sin(phase * 2 * pi); }
float fade(float time, float seconds) { return std::exp(-time / seconds); }
float swell(float time, float length, float attack, float release) {
    return std::min(1.0f, time / attack) * std::clamp((length + release - time) / release, 0.0f, 1.0f);
}

struct Instrument {
    float rings; // seconds beyond the written length
    std::function<float(float frequency, float time, float length)> play;
};

float hiss(float time) { // the same noise for everybody
    static const std::vector<float> noise = [] {
        Random random(7);
        std::vector<float> samples(rate);
        for (float& sample : samples) sample = random.range(-1.0f, 1.0f);
        return samples;
    }();
    return noise[static_cast<size_t>(time * rate) % noise.size()];
}

const std::map<std::string, Instrument> instruments = {
    {"harp",
     {1.6f,
      [](float f, float t, float) {
          return fade(t, 0.55f) *
                 (tone(f * t) + 0.45f * tone(2 * f * t) * fade(t, 0.25f) + 0.2f * tone(3 * f * t) * fade(t, 0.12f));
      }}},
    {"wood",
     {0.4f, [](float f, float t,
               float) { return fade(t, 0.09f) * (tone(f * t) + 0.35f * tone(3.93f * f * t) * fade(t, 0.03f)); }}},
    {"bell",
     {2,
      [](float f, float t, float) {
          return fade(t, 0.6f) * (tone(f * t) + 0.5f * tone(2.76f * f * t) * fade(t, 0.3f) +
                                  0.25f * tone(5.4f * f * t) * fade(t, 0.1f));
      }}},
    {"flute",
     {0.2f,
      [](float f, float t, float length) {
          const float waver = 0.006f * std::sin(t * 31) * std::min(1.0f, t * 3) / 31 * f;
          return swell(t, length, 0.06f, 0.14f) *
                 (tone(f * t + waver) + 0.22f * tone(2 * f * t) + 0.08f * tone(3 * f * t) + 0.03f * hiss(t));
      }}},
    {"strings",
     {0.7f,
      [](float f, float t, float length) {
          float sound = 0;
          for (float off : {0.997f, 1.0f, 1.004f})
              for (int n = 1; n <= 5; n++)
                  sound += tone(f * off * static_cast<float>(n) * t) / static_cast<float>(n * n);
          return swell(t, length, 0.35f, 0.6f) * sound * 0.4f;
      }}},
    {"bass",
     {0.3f,
      [](float f, float t, float length) {
          return swell(t, length, 0.01f, 0.2f) * fade(t, 0.9f) * (tone(f * t) + 0.3f * tone(2 * f * t));
      }}},
    {"drum",
     {0.4f,
      [](float f, float t, float) {
          return fade(t, 0.1f) * tone(f * t + 0.6f * (1 - fade(t, 0.03f))) + 0.2f * fade(t, 0.01f) * hiss(t);
      }}},
    {"brush", {0.15f, [](float f, float t, float) { return fade(t, 0.04f) * hiss(t * f / 440) * 0.5f; }}},
    {"wind",
     {0.3f, [](float f, float t,
               float length) { return swell(t, length, length / 2, length / 2) * hiss(t * f / 1760) * 0.4f; }}},
};

// ---- Reading ----

float frequencyOf(std::string_view note) { // C4, F#3, Bb5
    static constexpr int steps[] = {9, 11, 0, 2, 4, 5, 7}; // of A to G
    if (note.size() < 2 || note[0] < 'A' || note[0] > 'G')
        throw FormatError("\"" + std::string(note) + "\" is no note");
    int step = steps[note[0] - 'A'] + (note[1] == '#') - (note[1] == 'b');
    return 440 * std::exp2(static_cast<float>(step - 9 + 12 * (note.back() - '4')) / 12);
}

std::string repeated(std::string text) { // {3 C4 D4}
    for (size_t end; (end = text.find('}')) != text.npos;) {
        size_t begin = text.rfind('{', end), body = text.find(' ', begin);
        std::string part, whole = text.substr(body, end - body) + " ";
        for (int n = toInt(text.substr(begin + 1, body - begin - 1)); n > 0; n--) part += whole;
        text.replace(begin, end - begin + 1, part);
    }
    return text;
}

void playLine(const std::string& line, float beat, Stereo& into) {
    size_t colon = line.find(':');
    auto head = split(trimmed(line.substr(0, colon)), ' ');
    std::erase(head, "");
    const Instrument& instrument = instruments.at(head.at(0));
    const float volume = toFloat(head.at(1)), place = head.size() > 2 ? toFloat(head[2]) : 0;
    float at = 0;
    std::string chord;
    for (auto& word : split(repeated(line.substr(colon + 1)), ' ')) {
        if (word.empty() || word == "|") continue;
        chord += (chord.empty() ? "" : " ") + word;
        if (chord[0] == '(' && chord.find(')') == chord.npos) continue;
        size_t star = chord.find('*');
        const float length = (star == chord.npos ? 1 : toFloat(chord.substr(star + 1))) * beat;
        for (auto& note : split(replaced(replaced(chord.substr(0, star), "(", ""), ")", ""), ' ')) {
            if (note == "-") continue;
            const float frequency = frequencyOf(note);
            for (float time = 0; time < length + instrument.rings; time += 1.0f / rate)
                into.add(static_cast<size_t>((at + time) * rate), instrument.play(frequency, time, length) * volume,
                         place);
        }
        at += length;
        chord.clear();
    }
}

void echo(Stereo& sound, float room) { // a few walls
    if (room <= 0) return;
    for (auto* side : {&sound.left, &sound.right}) {
        side->resize(side->size() + rate);
        for (float delay : {0.0297f, 0.0371f, 0.0411f, 0.0637f}) {
            auto behind = static_cast<size_t>(delay * rate * (side == &sound.left ? 1 : 1.07f));
            for (size_t i = behind; i < side->size(); i++) (*side)[i] += (*side)[i - behind] * room * 0.45f;
        }
    }
}

// ---- Writing ----

std::string encode(Stereo& sound, bool stereo) {
    float loudest = 0.001f;
    for (auto* side : {&sound.left, &sound.right})
        for (float sample : *side) loudest = std::max(loudest, std::abs(sample));
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, stereo ? 2 : 1, rate, 0.3f) != 0) throw Error("There is no encoder");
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
    auto take = [&] {
        bytes.append(reinterpret_cast<char*>(page.header), static_cast<size_t>(page.header_len));
        bytes.append(reinterpret_cast<char*>(page.body), static_cast<size_t>(page.body_len));
    };
    ogg_packet packets[3];
    vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
    for (auto& packet : packets) ogg_stream_packetin(&stream, &packet);
    while (ogg_stream_flush(&stream, &page)) take();

    for (size_t from = 0; from <= sound.left.size(); from += 1024) {
        size_t count = std::min<size_t>(1024, sound.left.size() - from);
        if (count > 0) {
            float** buffer = vorbis_analysis_buffer(&state, 1024);
            for (size_t i = 0; i < count; i++) {
                buffer[0][i] = (stereo ? sound.left[from + i] : (sound.left[from + i] + sound.right[from + i]) / 2) /
                               loudest * 0.8f;
                if (stereo) buffer[1][i] = sound.right[from + i] / loudest * 0.8f;
            }
        }
        vorbis_analysis_wrote(&state, static_cast<int>(count)); // none ends it
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) take();
            }
        }
        if (count == 0) break;
        if (from + count == sound.left.size() && count == 1024) continue;
    }
    while (ogg_stream_flush(&stream, &page)) take();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return bytes;
}

struct Piece {
    std::string name;
    float beat = 0.25f, room = 0;
    std::vector<std::string> lines;
};

void write(const Piece& piece, const std::string& folder) {
    if (piece.name.empty()) return;
    Stereo sound;
    for (auto& line : piece.lines) playLine(line, piece.beat, sound);
    sound.left.resize(std::max(sound.left.size(), sound.right.size()));
    sound.right.resize(sound.left.size());
    echo(sound, piece.room);
    std::string bytes = encode(sound, piece.name.starts_with("music/"));
    Files::write(folder + "/sounds/" + piece.name + ".ogg", bytes);
    std::printf("%-36s %5.1f s %8zu bytes\n", piece.name.c_str(), static_cast<double>(sound.left.size()) / rate,
                bytes.size());
}

} // namespace

int main(int count, char** arguments) {
    if (count != 2) return std::fprintf(stderr, "sounds CONTENT-FOLDER\n"), 2;
    try {
        ContentFolder content(arguments[1]);
        for (auto& path : content.paths()) {
            if (!path.starts_with("scores/")) continue;
            Piece piece;
            for (auto& text : split(*content.read(path), '\n')) {
                std::string line(trimmed(text));
                if (line.empty() || line[0] == '#') continue;
                if (line[0] != '[') {
                    piece.lines.push_back(line);
                    continue;
                }
                write(piece, arguments[1]);
                piece = {line.substr(1, line.find(']') - 1)};
                for (auto& word : split(line.substr(line.find(']') + 1), ' ')) {
                    if (word.starts_with("beat=")) piece.beat = toFloat(word.substr(5));
                    if (word.starts_with("room=")) piece.room = toFloat(word.substr(5));
                }
            }
            write(piece, arguments[1]);
        }
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
