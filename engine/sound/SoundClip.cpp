/*
 * Opens a decoder once to measure the length of a sound's bytes, then keeps them undecoded. The
 * AssetKind ties .ogg and .wav files to this constructor.
 */
#include "engine/sound/SoundClip.h"

#include "engine/sound/Decoder.h"
#include "engine/store/Content.h"

namespace engine {

SoundClip::SoundClip(std::string name, std::string bytes)
    : Asset(std::move(name)), file_(std::make_shared<const std::string>(std::move(bytes))) {
    auto decoder = Decoder::open(*file_);
    // `samples` counts both channels: 88200 stereo samples at rate 44100 last 1 second.
    length_ = static_cast<float>(decoder->samples / decoder->channels) / static_cast<float>(decoder->rate);
}

static const AssetKind sounds("sound", "sounds", {".ogg", ".wav"},
                              [](std::string name, std::string bytes, const ContentSource&) {
                                  return std::make_unique<SoundClip>(std::move(name), std::move(bytes));
                              });

} // namespace engine
