#pragma once

#include <string>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/sound/SoundClip.h"

namespace engine {

// The loudspeakers. Until they are started, and where there are none, everything plays in silence and takes as long as
// it would aloud.
class Sound {
public:
    static void start();
    static void stop();

    // Once, without a source of its own. A clip that is none plays nothing.
    static void play(Ref<SoundClip> clip, float volume = 1);
    static void playAt(Vector3 position, Ref<SoundClip> clip, float volume = 1, float minimumDistance = 1,
                       float maximumDistance = 20);
};

struct PlayedSound {
    std::string clip;
    float volume = 1;
    bool looping = false;
    bool positioned = false;
    Vector3 position; // where it was when it began
};

// Collects what begins to play while it lives. For tests.
class SoundCapture {
public:
    SoundCapture();
    SoundCapture(const SoundCapture&) = delete;
    ~SoundCapture();

    std::vector<PlayedSound> played;
    int count(const std::string& clip) const;
};

} // namespace engine
