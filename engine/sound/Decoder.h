#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>

namespace engine {

// Reads a sound file that lies in memory, a part at a time.
class Decoder {
public:
    static std::unique_ptr<Decoder> open(const std::string& file); // FormatError; the file has to stay
    virtual ~Decoder() = default;

    // Samples of all channels in turn. Fewer than asked for only at the end.
    virtual size_t read(int16_t* samples, size_t count) = 0;
    virtual void rewind() = 0;

    int channels = 0; // 1 or 2
    int rate = 0;     // samples of each channel in a second
    int64_t samples = 0; // of all channels
};

} // namespace engine
