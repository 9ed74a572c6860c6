#pragma once

#include <memory>
#include <string>

#include "engine/core/Asset.h"

namespace engine {

// A sound from content, WAV or OGG. Its length is known at once; it is decoded while it plays.
class SoundClip : public Asset {
public:
    static constexpr const char* kind = "sound";

    SoundClip(std::string name, std::string bytes); // an unreadable one is silent and 0 seconds long
    ~SoundClip() override;

    float length() const; // seconds

    struct Data;
    const std::shared_ptr<Data>& data() const { return data_; }

private:
    std::shared_ptr<Data> data_;
};

} // namespace engine
