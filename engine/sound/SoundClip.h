#pragma once

#include <memory>
#include <string>

#include "engine/core/Asset.h"

namespace engine {

// A sound asset, WAV or Ogg Vorbis, mono or stereo. It is decoded while it plays.
class SoundClip : public Asset {
public:
    static constexpr const char* kind = "sound";

    SoundClip(std::string name, std::string bytes); // throws FormatError

    float length() const { return length_; } // seconds
    const std::shared_ptr<const std::string>& file() const { return file_; }

private:
    std::shared_ptr<const std::string> file_; // shared with the thread that plays it
    float length_;
};

} // namespace engine
