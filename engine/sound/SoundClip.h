#pragma once

#include <memory>
#include <string>

#include "engine/core/Asset.h"

namespace engine {

// A sound from content, WAV or OGG, with one or two channels. It is decoded while it plays, long music too.
class SoundClip : public Asset {
public:
    static constexpr const char* kind = "sound";

    SoundClip(std::string name, std::string bytes); // FormatError when it cannot be read

    float length() const { return length_; } // seconds
    const std::shared_ptr<const std::string>& file() const { return file_; }

private:
    std::shared_ptr<const std::string> file_; // whoever is playing it keeps it
    float length_;
};

} // namespace engine
