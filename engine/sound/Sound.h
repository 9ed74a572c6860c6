#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/sound/SoundClip.h"

namespace engine {

// The sound output. Before start() and without a sound device, sounds are silent, but last as long as audible ones.
// While the application is paused, all sounds stop. After the pause, only the sounds of a SoundSource continue.
class Sound {
public:
    static void start();
    static void stop();

    // Plays a clip once, without a SoundSource. Does nothing for null.
    static void play(Ref<SoundClip> clip, float volume = 1);
    static void playAt(Vector3 position, Ref<SoundClip> clip, float volume = 1, float minimumDistance = 1,
                       float maximumDistance = 20);
};

struct PlayedSound {
    std::string clip;
    float volume = 1;
    bool looping = false;
    bool positioned = false;
    Vector3 position; // where the source was when the sound started
};

// Records the sounds that start during its lifetime. For tests.
class SoundCapture {
public:
    SoundCapture();
    SoundCapture(const SoundCapture&) = delete;
    ~SoundCapture();

    std::vector<PlayedSound> played;
    int count(const std::string& clip) const;
};

// Mixes the sounds that start during its lifetime into memory instead of playing them. Each frame adds samples for the
// time that it lasts. For tools and tests.
class SoundRecording {
public:
    explicit SoundRecording(std::function<bool(const std::string& clip)> isHeard = {}); // empty: all sounds
    SoundRecording(const SoundRecording&) = delete;
    ~SoundRecording();

    static constexpr int rate = 44100;
    std::vector<float> samples; // left and right in turn

private:
    friend struct Recorder;
    std::function<bool(const std::string&)> isHeard;
    double seconds = 0;
};

} // namespace engine
