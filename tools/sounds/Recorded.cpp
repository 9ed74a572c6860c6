/*
 * Turns notes into sound by way of fluidsynth. For each voice of an instrument, the notes become
 * the bytes of a MIDI file in a temporary folder, fluidsynth renders that file to raw samples, and
 * these are added to the result at the voice's loudness. The instruments come from a fixed table,
 * whose entries callers look up by name and pass back in. A failure on the way is thrown as an
 * error.
 */
#include "tools/sounds/Recorded.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <map>

#include "engine/base/Error.h"
#include "engine/store/Files.h"

using engine::Files;

static const char* font = "/usr/share/sounds/sf3/MuseScore_General.sf3";

const Recorded* recordedNamed(const std::string& name) {
    // Built on the first call and kept until the program ends, so callers can hold the returned
    // pointer and must not delete it.
    static const std::map<std::string, Recorded> all = {
        {"lute", {.voices = {{0, 24}}, .echo = 0.3f}},
        {"harp", {.voices = {{0, 46}}, .echo = 0.4f}},
        {"bass", {.voices = {{0, 32, 0, -5}, {0, 24}}, .echo = 0.1f}},
        {"spinet", {.voices = {{0, 6}}, .echo = 0.3f}},
        // The first voice, a solo fiddle, gives the timbre. The second voice, softer strings, keeps quick notes clear.
        {"fiddle", {.voices = {{0, 110, 0.03f}, {20, 48, 0.045f, -4}}, .echo = 0.35f, .sings = true}},
        {"cello", {.voices = {{0, 42, 0.06f}}, .echo = 0.35f, .sings = true}},
        {"strings", {.voices = {{0, 49, 0.08f}}, .echo = 0.4f, .sings = true}},
        {"short", {.voices = {{0, 48, 0.045f}, {0, 45, 0.01f, -4}}, .echo = 0.3f, .longest = 0.13f}},
        {"pizzicato", {.voices = {{0, 45, 0.01f}}, .echo = 0.35f}},
        {"horn", {.voices = {{0, 60, 0.015f}}, .echo = 0.4f, .sings = true}},
        {"flute", {.voices = {{0, 73, 0.025f}}, .echo = 0.35f, .sings = true}},
        {"oboe", {.voices = {{0, 68, 0.015f}}, .echo = 0.35f, .sings = true}},
        {"clarinet", {.voices = {{0, 71, 0.03f}}, .echo = 0.35f, .sings = true}},
        {"bassoon", {.voices = {{0, 70, 0.01f}}, .echo = 0.3f, .sings = true}},
        {"choir", {.voices = {{0, 52, 0.05f}}, .echo = 0.5f, .sings = true}},
        {"bell", {.voices = {{0, 9}}, .echo = 0.4f}},
        {"celesta", {.voices = {{0, 8}}, .echo = 0.4f}},
        {"timpani", {.voices = {{0, 47}}, .echo = 0.3f}},
        {"drum", {.voices = {{8, 117}}, .echo = 0.25f}},
        {"snare", {.voices = {{128, 48, 0, 0, 38}}, .echo = 0.25f}},
        {"cymbal", {.voices = {{128, 48, 0, 0, 59}}, .echo = 0.3f}},
    };
    const auto found = all.find(name);
    return found == all.end() ? nullptr : &found->second;
}

namespace {

constexpr float tail = 3; // seconds in which the last note rings on

struct Event {
    int at; // in ten thousandths of a second
    int order; // events at the same time are sorted by it
    std::string bytes;
};

int ticks(float seconds) { return static_cast<int>(std::lround(std::max(seconds, 0.0f) * 10000)); }

// The highest byte comes first, as MIDI files need it: number(10000, 2) gives 0x27 0x10.
std::string number(uint32_t value, int bytes) {
    std::string text;
    while (bytes-- > 0) text += static_cast<char>(value >> (8 * bytes));
    return text;
}

// Returns a number as MIDI files write it: seven bits in each byte. The eighth bit is set if another byte follows.
std::string variable(uint32_t value) {
    // The last byte is made first, and higher groups go in front of it: 300 is 2 * 128 + 44, so it
    // becomes 0x82 0x2C.
    std::string text(1, static_cast<char>(value & 127));
    while (value >>= 7) text.insert(text.begin(), static_cast<char>((value & 127) | 128));
    return text;
}

// The notes of one voice as a MIDI file.
std::string midi(const Recorded& instrument, const Recorded::Voice& voice, std::vector<Played> notes, float pitch) {
    // Channel 9, counted from 0, is the drum channel of General MIDI. Bank 128 would not fit into
    // a data byte of seven bits, so the bank is sent only on channel 0.
    const int channel = voice.bank == 128 ? 9 : 0;
    std::vector<Event> events;
    // Without `second`, the message has a single data byte, as a program change needs; 0 is still
    // a valid second byte.
    auto say = [&](int at, int order, int kind, int first, int second = -1) {
        std::string bytes = {static_cast<char>(kind | channel), static_cast<char>(first)};
        if (second >= 0) bytes += static_cast<char>(second);
        events.push_back({at, order, bytes});
    };
    if (channel == 0) say(0, 0, 0xB0, 0, voice.bank);
    say(0, 1, 0xC0, voice.program);
    // MIDI can bend the pitch by up to two half tones: 8192 leaves it unchanged, and 4096 more raise it by a half tone.
    const int bent = std::clamp(static_cast<int>(8192 + 4096 * 12 * std::log2(pitch)), 0, 16383);
    // The low seven bits go first: a half tone up is 12288, sent as 0 and 96.
    say(0, 2, 0xE0, bent & 127, bent >> 7);

    // The search for the next equal tone below stops at the first note that begins too late, so it
    // relies on this order.
    std::ranges::stable_sort(notes, {}, &Played::begin);
    float end = 0;
    for (size_t i = 0; i < notes.size(); i++) {
        const Played& note = notes[i];
        const int key = voice.key ? voice.key : std::clamp(note.tone, 0, 127);
        // The whole note moves, its end too. A note at the very start can't move before 0.
        const float begin = std::max(0.0f, note.begin - voice.early);
        float length = instrument.longest > 0 ? std::min(note.length, instrument.longest) : note.length;
        // The end of a MIDI note names only its key, so a late one would also stop the repeated
        // note. With the same tone at 1.0 and 1.4 seconds, a length of 0.5 becomes 0.385.
        for (size_t next = i + 1; next < notes.size() && notes[next].begin < note.begin + length + 0.05f; next++)
            // A note ends shortly before its tone is played again.
            if (notes[next].tone == note.tone && notes[next].begin > note.begin)
                length = std::min(length, std::max(0.02f, notes[next].begin - note.begin - 0.015f));
        // At least 1, because MIDI takes a note start with strength 0 as a note end.
        const int strength = std::clamp(static_cast<int>(118 * std::sqrt(note.strength)), 1, 127);
        say(ticks(begin), 5, 0x90, key, strength);
        say(ticks(begin + length), 4, 0x80, key, 0);
        end = std::max(end, begin + length);
        if (!instrument.sings) continue;
        constexpr float pace = 0.04f; // seconds between two changes of the volume
        // Notes up to 0.35 seconds stay at full volume. One of 0.85 seconds gets a depth of 0.15:
        // it starts at 85 percent, is loudest in the middle and sinks again.
        const float depth = std::clamp((length - 0.35f) * 0.3f, 0.0f, 0.2f);
        for (float at = 0; at < length; at += pace)
            say(ticks(begin + at), 3, 0xB0, 11,
                static_cast<int>(127 * (1 - depth + depth * std::sin(pi * at / length))));
    }
    // Times are stored as differences, so they must not decrease. At equal times, notes end (4)
    // before others begin (5), or a repeated key would be silenced at once.
    std::ranges::stable_sort(events, {}, [](auto& event) { return std::pair(event.at, event.order); });

    // The length is given because the text starts with a zero byte, which would otherwise end it.
    std::string track = std::string("\0\xFF\x51\x03", 4) + number(1000000, 3); // the tempo: one second for each beat
    int now = 0;
    for (auto& event : events) {
        track += variable(static_cast<uint32_t>(event.at - now)) + event.bytes;
        now = event.at;
    }
    track += variable(static_cast<uint32_t>(ticks(end + tail) - now)) + std::string("\xFF\x2F\0", 3);
    // One track with 10000 steps per beat. With beats of one second, this matches ticks(); change
    // them only together.
    return "MThd" + number(6, 4) + number(0, 2) + number(1, 2) + number(10000, 2) + "MTrk" +
           number(static_cast<uint32_t>(track.size()), 4) + track;
}

void run(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (auto& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    posix_spawn_file_actions_t quiet;
    posix_spawn_file_actions_init(&quiet);
    for (int output : {1, 2}) posix_spawn_file_actions_addopen(&quiet, output, "/dev/null", O_WRONLY, 0);
    pid_t process = 0;
    const int failed = posix_spawnp(&process, arguments[0], &quiet, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&quiet);
    int status = 0;
    // `status` is also nonzero if a signal ended the program. If it never started, there is
    // nothing to wait for.
    if (failed != 0 || waitpid(process, &status, 0) != process || status != 0)
        throw engine::Error("\"" + words[0] + "\" does not work");
}

struct Folder { // a temporary folder, which is deleted with this object
    // mkdtemp replaces the six X in place, so `path` then names the real folder.
    std::string path = std::filesystem::temp_directory_path() / "sounds-XXXXXX";
    Folder() {
        if (!mkdtemp(path.data())) throw engine::Error("there is no place for files in \"" + path + "\"");
    }
    Folder(const Folder&) = delete;
    ~Folder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
};

} // namespace

Stereo playRecorded(const Recorded& instrument, const std::vector<Played>& notes, float pitch) {
    if (!std::filesystem::exists(font))
        throw engine::Error("Instruments need the packages fluidsynth and musescore-general-soundfont");
    Stereo sound;
    if (notes.empty()) return sound;
    for (auto& voice : instrument.voices) {
        // One folder for each voice, deleted even if a step below throws.
        const Folder folder;
        const std::string score = folder.path + "/score.mid", result = folder.path + "/sound.raw";
        Files::write(score, midi(instrument, voice, notes, pitch));
        run({"fluidsynth", "-niq",
             "-R",         "0",
             "-C",         "0",
             "-g",         "1",
             "-r",         std::to_string(rate),
             "-O",         "float",
             "-T",         "raw",
             "-o",         "synth.dynamic-sample-loading=1",
             "-F",         result,
             font,         score});
        const std::string bytes = Files::read(result);
        // A frame is two floats, 8 bytes, left before right. Rounding down drops an incomplete
        // frame: 20 bytes give 4 samples.
        Samples samples(bytes.size() / 8 * 2);
        std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(float));
        Stereo played;
        played.resize(samples.size() / 2);
        for (size_t i = 0; i < played.size(); i++)
            played.left[i] = samples[2 * i], played.right[i] = samples[2 * i + 1];
        // Decibels become a factor: -5 gives about 0.56.
        sound.add(played, std::pow(10.0f, voice.decibels / 20));
    }
    return sound;
}
