#pragma once

#include <cstdint>

namespace engine {

class SoundListener;
class SoundSource;

// The sounds that play now. Components use it; game code plays sounds with Sound and SoundSource.
struct Playback {
    static uint32_t play(SoundSource& source); // returns the number of the voice; 0 without a clip
    static void stop(uint32_t voice);
    static bool isPlaying(uint32_t voice);
    static void listen(SoundListener& listener);
    static void forget(SoundListener& listener);
};

} // namespace engine
