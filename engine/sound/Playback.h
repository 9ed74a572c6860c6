#pragma once

#include <cstdint>

namespace engine {

class SoundListener;
class SoundSource;

// Functions for the components SoundSource and SoundListener. Game code plays sounds with SoundSource and Sound.
struct Playback {
    static uint32_t play(SoundSource& source); // returns the voice: a number for this sound, 0 without a clip
    static void stop(uint32_t voice);
    static bool isPlaying(uint32_t voice);
    static void listen(SoundListener& listener);
    static void forget(SoundListener& listener);
};

} // namespace engine
