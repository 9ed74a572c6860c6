#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>

namespace engine {

// Decodes a sound file in memory, a part at a time.
class Decoder {
public:
    // `file` is the content of a sound file, and must exist as long as the Decoder. Throws FormatError.
    static std::unique_ptr<Decoder> open(const std::string& file);
    virtual ~Decoder() = default;

    // Writes interleaved samples and returns their number, which is less than `count` only at the end of the file.
    virtual size_t read(int16_t* samples, size_t count) = 0;
    virtual void rewind() = 0;

    int channels = 0; // 1 or 2
    int rate = 0; // samples per second and channel
    int64_t samples = 0; // total of all channels
};

} // namespace engine
