// Plays the scores in content/scores and writes each piece as a sound:
//
//     sounds CONTENT-FOLDER [NAME...]       writes all pieces, or only those whose names contain one of these words
//     sounds CONTENT-FOLDER --check         measures the written files; fails if one is not as loud as its score says
//     sounds CONTENT-FOLDER --lines NAME    prints how loud each instrument is, also on a phone; the melody should be
//                                           the loudest by 3 dB
//     sounds CONTENT-FOLDER --measure FILE  measures a recording of the game, see --sound in tools/picture.cpp
//
// docs/sounds.md describes the scores.
#include <cstdio>
#include <cstring>
#include <future>
#include <map>
#include <memory>
#include <semaphore>
#include <thread>

#include "engine/base/Error.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"
#include "tools/sounds/Mixing.h"
#include "tools/sounds/Score.h"

using namespace engine;

namespace {

struct Job {
    const Piece* piece;
    int take; // number of the variant, from 1; 0: the piece has only one
    std::string path() const { return "sounds/" + piece->name + (take ? std::to_string(take) : "") + ".ogg"; }
};

void trim(Stereo& sound) { // cuts off the silence at the end, then fades out the last 10 to 60 ms
    const float least = std::pow(10.0f, peakOf(sound) / 20) * 0.003f;
    size_t last = sound.size();
    while (last > 0 && std::abs(sound.left[last - 1]) + std::abs(sound.right[last - 1]) < 2 * least) last--;
    // The fade is as long as the removed silence, within limits. So a sound that stops loudly gets a short fade.
    const size_t soft = std::min(last, std::clamp(sound.size() - last, samplesOf(0.01f), samplesOf(0.06f)));
    for (size_t i = 0; i < soft; i++) {
        const float by = static_cast<float>(i) / static_cast<float>(soft);
        sound.left[last - 1 - i] *= by, sound.right[last - 1 - i] *= by;
    }
    sound.resize(last);
}

Stereo onPhone(Stereo sound) { // what a phone's small speaker plays: no low notes
    for (Samples* side : {&sound.left, &sound.right})
        for (int twice = 0; twice < 2; twice++) {
            Filter high = Filter::highPass(400);
            for (float& sample : *side) sample = high(sample);
        }
    return sound;
}

float wantedLoudness(const Piece& piece) { return piece.number("lufs", piece.isMusic() ? -16 : -24); }

std::string write(const Scores& scores, const Job& job, const std::string& folder) {
    Stereo sound = play(scores, *job.piece, job.take);
    const bool isMusic = job.piece->isMusic();
    if (!isMusic) // one channel, since the game gives these sounds a position in the world
        for (size_t i = 0; i < sound.size(); i++) sound.left[i] = sound.right[i] = (sound.left[i] + sound.right[i]) / 2;
    // Sounds of a battle have lower peaks, since many of them play at once.
    const float highestPeak = isMusic ? -2 : job.piece->name.starts_with("fight/") ? -9 : -5;
    const float wanted = wantedLoudness(*job.piece);
    makeAsLoudAs(wanted, sound, !isMusic, isMusic, highestPeak);
    if (!job.piece->has("loops")) trim(sound);
    std::string bytes = encode(sound, !isMusic);
    bool mono = false;
    const float lost = wanted - loudnessOf(decode(bytes, mono), !isMusic, isMusic); // dB lost by encoding
    if (lost > 0.3f) {
        makeAsLoudAs(wanted + lost, sound, !isMusic, isMusic, highestPeak);
        bytes = encode(sound, !isMusic);
    }
    Files::write(folder + "/" + job.path(), bytes);
    return format("{0}  {1:F2} s  {2} bytes", job.path(), static_cast<double>(sound.size()) / rate, bytes.size());
}

bool check(const Job& job, const ContentFolder& content) {
    const auto file = content.read(job.path());
    if (!file) return std::printf("%-40s is missing\n", job.path().c_str()), false;
    bool mono = false;
    const Stereo sound = decode(*file, mono);
    const float wanted = wantedLoudness(*job.piece), loudness = loudnessOf(sound, mono, job.piece->isMusic());
    std::string wrong = std::abs(loudness - wanted) < 1 ? "" : format("  should be {0:F1} LUFS", wanted);
    if (mono == job.piece->isMusic()) wrong += mono ? "  should be stereo" : "  should be mono";
    std::printf("%-40s %6.1f LUFS  peak %5.1f dB%s\n", job.path().c_str(), static_cast<double>(loudness),
                static_cast<double>(peakOf(sound)), wrong.c_str());
    return wrong.empty();
}

Stereo readRecording(const std::string& path) { // 32-bit samples in stereo, behind a header of 44 bytes
    const std::string bytes = Files::read(path);
    if (bytes.size() < 44 || !bytes.starts_with("RIFF")) throw Error("\"" + path + "\" is no recording");
    Samples samples((bytes.size() - 44) / 8 * 2);
    std::memcpy(samples.data(), bytes.data() + 44, samples.size() * sizeof(float));
    Stereo sound;
    for (size_t i = 0; i < samples.size(); i += 2)
        sound.left.push_back(samples[i]), sound.right.push_back(samples[i + 1]);
    return sound;
}

float meanOf(const Samples& side) { // in dB
    double power = 1e-12;
    for (float sample : side) power += static_cast<double>(sample) * sample;
    return static_cast<float>(10 * std::log10(power));
}

void measure(const std::string& path) {
    const Stereo sound = readRecording(path);
    auto show = [&](const char* what, const Stereo& part) {
        std::printf(
            "%-12s %6.1f LUFS  on a phone %6.1f  loudest 0.4 s %6.1f  peak %5.1f dB  left against right %+5.1f\n", what,
            static_cast<double>(loudnessOf(part, false, true)),
            static_cast<double>(loudnessOf(onPhone(part), false, true)),
            static_cast<double>(loudnessOf(part, false, false)), static_cast<double>(peakOf(part)),
            static_cast<double>(meanOf(part.left) - meanOf(part.right)));
    };
    show("all", sound);
    constexpr size_t step = 5 * rate;
    for (size_t at = 0; at + rate < sound.size(); at += step) {
        const auto from = static_cast<std::ptrdiff_t>(at),
                   to = static_cast<std::ptrdiff_t>(std::min(at + step, sound.size()));
        show(format("from {0} s", at / rate).c_str(), {{sound.left.begin() + from, sound.left.begin() + to},
                                                       {sound.right.begin() + from, sound.right.begin() + to}});
    }
}

} // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::fprintf(stderr, "sounds CONTENT-FOLDER [--check] [NAME...]\n"), 2;
    try {
        const ContentFolder content(arguments[1]);
        std::vector<std::string> names(arguments + 2, arguments + count);
        if (names.size() == 2 && names[0] == "--measure") return measure(names[1]), 0;
        const bool onlyChecks = std::erase(names, "--check") > 0, onlyLines = std::erase(names, "--lines") > 0;
        Scores scores;
        for (auto& path : content.paths())
            if (path.starts_with("scores/")) scores.read(*content.read(path));

        std::vector<Job> jobs;
        for (auto& piece : scores.pieces) {
            const bool isWanted = names.empty() || std::any_of(names.begin(), names.end(), [&](auto& name) {
                                      return piece.name.find(name) != piece.name.npos;
                                  });
            const int takes = static_cast<int>(piece.number("takes", 0));
            if (!isWanted) continue;
            for (int take = takes ? 1 : 0; take <= takes; take++) jobs.push_back({&piece, take});
        }
        if (onlyLines) {
            for (auto& job : jobs)
                play(scores, *job.piece, job.take, [](const std::string& line, const Stereo& sound) {
                    std::printf("%6.1f %6.1f  %s\n", static_cast<double>(loudnessOf(sound, false, true)),
                                static_cast<double>(loudnessOf(onPhone(sound), false, true)), line.c_str());
                });
            return 0;
        }
        if (onlyChecks) {
            bool isRight = true;
            // Maps the first notes of a piece to its name, since no two pieces may begin alike.
            std::map<std::string, std::string> openings;
            for (auto& job : jobs) {
                isRight &= check(job, content);
                if (!job.piece->isMusic() || !job.piece->has("loops")) continue;
                const std::string opening = openingOf(scores, *job.piece);
                if (const auto [other, isNew] = openings.emplace(opening, job.piece->name); !isNew) {
                    std::printf("%s opens with %slike %s\n", job.piece->name.c_str(), opening.c_str(),
                                other->second.c_str());
                    isRight = false;
                }
            }
            return isRight ? 0 : 1;
        }
        // Limits how many pieces are played at once, since each needs much memory.
        std::counting_semaphore<> free(std::max(2u, std::thread::hardware_concurrency()));
        std::vector<std::future<std::string>> written;
        for (auto& job : jobs)
            written.push_back(std::async(std::launch::async, [&, job] {
                free.acquire();
                const std::shared_ptr<void> done(nullptr, [&](void*) { free.release(); });
                return write(scores, job, arguments[1]);
            }));
        for (auto& line : written) std::printf("%s\n", line.get().c_str());
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
