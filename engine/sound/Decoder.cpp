/*
 * Decodes WAV and OGG Vorbis data in memory to 16-bit samples. Decoder::open() chooses a decoder
 * by the first bytes; its constructor reads the headers and sets channels, rate and samples, which
 * open() then checks. After that, each read() goes on where the last one ended, until rewind().
 * Both decoders read straight from the caller's string and keep only a position in it.
 */
#include "engine/sound/Decoder.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>

#include "engine/base/Error.h"
#include "engine/base/Format.h"

namespace engine {
namespace {

constexpr int64_t MaxSamples = int64_t(1) << 32; // per channel: a day of music

template <class T>
T numberAt(const char* bytes) { // both the files and the supported machines are little-endian
    // Copied byte by byte, because a number in the file may lie at an address that is not aligned
    // for T.
    T value;
    std::memcpy(&value, bytes, sizeof(T));
    return value;
}

class WavDecoder final : public Decoder {
public:
    explicit WavDecoder(const std::string& file) {
        // The format chunk "fmt " must come before the chunk "data" with the samples.
        for (size_t at = 12; at + 8 <= file.size() && !data;) {
            // A chunk starts with a name of four bytes and a size of four bytes; the first one
            // follows the 12 bytes of the RIFF header.
            const char* chunk = file.data() + at;
            // The stated size may exceed the file. In a file of 100 bytes, a chunk at 36 has at
            // most 100 - 36 - 8 = 56 bytes of content.
            size_t size = std::min<size_t>(numberAt<uint32_t>(chunk + 4), file.size() - at - 8);
            if (std::memcmp(chunk, "fmt ", 4) == 0 && size >= 16) {
                format = numberAt<uint16_t>(chunk + 8);
                channels = numberAt<uint16_t>(chunk + 10);
                rate = numberAt<int32_t>(chunk + 12);
                width = numberAt<uint16_t>(chunk + 22) / 8;
                // The extended format states the actual format at the start of a longer field, 24
                // bytes into the chunk's content.
                if (format == Extended && size >= 26) format = numberAt<uint16_t>(chunk + 32);
            } else if (std::memcmp(chunk, "data", 4) == 0 && width > 0) {
                data = chunk + 8;
                samples = static_cast<int64_t>(size / width);
            }
            // Chunks are padded to an even length: one with 5 bytes of content takes 8 + 5 + 1 =
            // 14.
            at += 8 + size + size % 2;
        }
        bool known = (format == Whole && width <= 4) || (format == Real && width == 4);
        if (!data || !known || channels < 1) throw FormatError("Unsupported WAV format");
        // Drops an incomplete last group of samples: in stereo, 7 become 6. The check above has
        // ruled out a division by zero.
        samples -= samples % channels;
    }

    size_t read(int16_t* to, size_t count) override {
        // `next` never exceeds `samples`, so the difference cannot wrap around; at the end it is
        // 0.
        count = std::min(count, static_cast<size_t>(samples) - next);
        for (size_t i = 0; i < count; i++) to[i] = sample(data + (next + i) * width);
        next += count;
        return count;
    }
    void rewind() override { next = 0; }

private:
    static constexpr int Whole = 1, Real = 3, Extended = 0xfffe;

    int16_t sample(const char* at) const {
        if (format == Real) {
            float value = numberAt<float>(at);
            // Only NaN differs from itself. It becomes silence, and other values are limited
            // first, because converting a value that does not fit an integer is undefined.
            return value == value ? static_cast<int16_t>(std::clamp(value, -1.0f, 1.0f) * 32767) : int16_t(0);
        }
        // Samples of 8 bits are unsigned with their middle at 128: 0 becomes -32768 and 255
        // becomes 32512.
        if (width == 1) return static_cast<int16_t>((numberAt<uint8_t>(at) - 128) * 256);
        return numberAt<int16_t>(at + width - 2); // the upper 16 bits
    }

    int format = 0;
    size_t width = 0; // bytes of a sample
    const char* data = nullptr;
    size_t next = 0;
};

class OggDecoder final : public Decoder {
public:
    explicit OggDecoder(const std::string& file) : file(file) {
        ov_callbacks calls{};
        // Works like fread(): returns the number of whole items, and 0 at the end of the file.
        calls.read_func = [](void* to, size_t size, size_t count, void* of) {
            auto* self = static_cast<OggDecoder*>(of);
            size_t bytes = std::min(size * count, self->file.size() - self->position);
            std::memcpy(to, self->file.data() + self->position, bytes);
            self->position += bytes;
            return size ? bytes / size : 0;
        };
        calls.seek_func = [](void* of, ogg_int64_t offset, int from) {
            auto* self = static_cast<OggDecoder*>(of);
            auto size = static_cast<int64_t>(self->file.size());
            if (from == SEEK_CUR) offset += static_cast<int64_t>(self->position);
            if (from == SEEK_END) offset += size;
            // Refusing positions outside the file keeps `position` within its size, on which the
            // subtraction in read_func relies.
            if (offset < 0 || offset > size) return -1;
            self->position = static_cast<size_t>(offset);
            return 0;
        };
        calls.tell_func = [](void* of) { return static_cast<long>(static_cast<OggDecoder*>(of)->position); };
        if (ov_open_callbacks(this, &stream, nullptr, 0, calls) != 0)
            throw FormatError("The OGG file has no Vorbis stream");
        const vorbis_info* info = ov_info(&stream, -1);
        channels = info->channels;
        rate = static_cast<int>(info->rate);
        int64_t length = ov_pcm_total(&stream, -1); // as stated in the file
        // Checked before the multiplication below, so that the total cannot overflow.
        if (length > MaxSamples) throw FormatError("The OGG file has an invalid length");
        // A negative length is an error code of the library and counts as 0 samples.
        samples = std::max<int64_t>(length, 0) * channels;
    }
    ~OggDecoder() override { ov_clear(&stream); }

    size_t read(int16_t* to, size_t count) override {
        size_t done = 0;
        // ov_read() may return less than it is asked for, so it is called until the buffer is full
        // or the stream ends.
        while (done < count) {
            int part = 0, room = static_cast<int>((count - done) * 2);
            // The arguments after `room` ask for little-endian, 2-byte, signed samples.
            long bytes = ov_read(&stream, reinterpret_cast<char*>(to + done), room, 0, 2, 1, &part);
            if (bytes == OV_HOLE) continue; // damaged data is skipped
            if (bytes <= 0) break;
            done += static_cast<size_t>(bytes) / 2;
        }
        return done;
    }
    void rewind() override { ov_pcm_seek(&stream, 0); }

private:
    const std::string& file;
    size_t position = 0;
    OggVorbis_File stream{};
};

} // namespace

std::unique_ptr<Decoder> Decoder::open(const std::string& file) {
    std::unique_ptr<Decoder> decoder;
    if (file.starts_with("OggS")) decoder = std::make_unique<OggDecoder>(file);
    else if (file.starts_with("RIFF") && file.size() > 12) decoder = std::make_unique<WavDecoder>(file);
    else throw FormatError("The file is neither WAV nor OGG");
    // Checked here for both formats, so that users of a Decoder can rely on these ranges.
    if (decoder->channels < 1 || decoder->channels > 2) throw FormatError("Only mono and stereo sounds are supported");
    if (decoder->rate < 1000 || decoder->rate > 192000)
        throw FormatError(format("Unsupported sample rate: {0}", decoder->rate));
    return decoder;
}

} // namespace engine
