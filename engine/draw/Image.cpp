/*
 * Turns the bytes of PNG and JPEG files into RGBA pixels and back, and copies, crops and scales
 * pictures. Decoding runs in a fixed order: the first bytes select a reader, its constructor
 * parses the header into `size`, isAcceptable() checks that size, and only then are the pixels
 * allocated and filled by readInto(). A reader reports a bad header by leaving `size` at 0 x 0,
 * which the check refuses. Encoding returns the file as a string that is empty on failure, and
 * write() relies on this.
 */
#include "engine/draw/Image.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <iterator>

#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

// Limits for the size of decoded pictures. Pictures can come from the web, and a file of a few bytes can describe a
// picture that fills gigabytes of memory.
constexpr int64_t MostPixels = 1 << 23; // 4096 x 2048: enough for a whole screen, or for the largest page of an atlas
// Limits each side in addition to the area: a picture one pixel high could otherwise be over eight
// million pixels wide.
constexpr int LongestSide = 8192;

// Adding 0.5 rounds to the nearest byte, as the cast cuts off decimals: 0.5 becomes 128, and 1
// becomes 255.
uint8_t byteOf(float share) { return static_cast<uint8_t>(clamp01(share) * 255 + 0.5f); }

bool isPng(std::string_view bytes) { return bytes.starts_with("\x89PNG\r\n\x1a\n"); }
bool isJpeg(std::string_view bytes) { return bytes.starts_with("\xff\xd8\xff"); }

// Both readers take the size from the library that decodes the picture, so `Image::pixels` is always large enough.
class PngReader {
public:
    explicit PngReader(std::string_view bytes) {
        png.version = PNG_IMAGE_VERSION;
        // The sides are compared while still unsigned, so a huge width cannot turn negative in the
        // casts to int below.
        if (png_image_begin_read_from_memory(&png, bytes.data(), bytes.size()) && png.width <= LongestSide &&
            png.height <= LongestSide)
            size = {static_cast<int>(png.width), static_cast<int>(png.height)};
    }
    // The destructor frees the state that `png` points to, so a copy would free it twice.
    PngReader(const PngReader&) = delete;
    ~PngReader() { png_image_free(&png); }

    bool readInto(Image& image) {
        // Must follow the reading of the header, which sets `format` to that of the file. With
        // this value libpng converts grey or palette pictures to four bytes per pixel.
        png.format = PNG_FORMAT_RGBA;
        return png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr);
    }
    Image::Size size;

private:
    // Zeroed because libpng expects an empty structure before it begins to read.
    png_image png{};
};

class JpegReader {
public:
    explicit JpegReader(std::string_view bytes) : bytes(bytes) {
        int sampling = 0, colors = 0;
        // The call needs `sampling` and `colors` as outputs, but nothing here uses them. A failure
        // resets `size`, whatever the call has written there.
        if (tjDecompressHeader3(decoder, data(), bytes.size(), &size.width, &size.height, &sampling, &colors) != 0)
            size = {};
    }
    JpegReader(const JpegReader&) = delete;
    ~JpegReader() { tjDestroy(decoder); }

    bool readInto(Image& image) {
        // A progressive JPEG consists of scans, usually ten, and the decoder goes over the whole picture for each.
        // Large pictures with many scans are refused, since a small file could keep the decoder busy for long.
        int64_t scans = 0;
        // Counts the markers that start a scan. Within compressed data a byte ff is followed by 00
        // or a restart marker, so picture data is not mistaken for one.
        for (size_t at = 0; (at = bytes.find("\xff\xda", at)) != bytes.npos; at += 2) scans++;
        // The limit is 83,886,080 decoded pixels in total. With 21 scans, 1000 x 1000 passes (21
        // million) but 2000 x 2000 is refused (84 million). Up to 20 scans, only isAcceptable()
        // limits the size.
        if (scans > 20 && scans * size.width * size.height > MostPixels * 10) return false;
        return tjDecompress2(decoder, data(), bytes.size(), image.pixels.data(), size.width, 0, size.height, TJPF_RGBA,
                             0) == 0 ||
               tjGetErrorCode(decoder) == TJERR_WARNING; // for example a truncated file: its readable part is shown
    }
    Image::Size size;

private:
    const uint8_t* data() const { return reinterpret_cast<const uint8_t*>(bytes.data()); }

    // Only a view: the caller's bytes must outlive the reader, since readInto() goes through them
    // again from the start.
    std::string_view bytes;
    tjhandle decoder = tjInitDecompress();
};

// Both limits are inclusive: 4096 x 2048 passes, while 8192 x 1025 fails by its area although both
// sides are allowed.
bool isAcceptable(Image::Size size) {
    return size.width > 0 && size.height > 0 && size.width <= LongestSide && size.height <= LongestSide &&
           int64_t{size.width} * size.height <= MostPixels;
}

template <class Reader>
std::optional<Image> decodeWith(std::string_view bytes) {
    Reader reader(bytes);
    // Must come before the image is made, since the constructor allocates four bytes per pixel,
    // here at most 32 MiB.
    if (!isAcceptable(reader.size)) return {};
    Image image(reader.size.width, reader.size.height);
    return reader.readInto(image) ? std::optional(std::move(image)) : std::nullopt;
}

} // namespace

Image::Image(int width, int height, Color fill) : width(std::max(width, 0)), height(std::max(height, 0)) {
    // The parameters hide the members and can be negative, hence `this->`. New bytes are zero, so
    // a transparent black fill is finished after this line.
    pixels.resize(static_cast<size_t>(this->width) * static_cast<size_t>(this->height) * 4);
    if (fill == Color{0, 0, 0, 0}) return;
    const uint8_t color[] = {byteOf(fill.r), byteOf(fill.g), byteOf(fill.b), byteOf(fill.a)};
    for (size_t i = 0; i < pixels.size(); i++) pixels[i] = color[i % 4];
}

// Does not check the position: x and y must lie within the picture.
Color Image::color(int x, int y) const {
    const uint8_t* p = at(x, y);
    return {static_cast<float>(p[0]) / 255, static_cast<float>(p[1]) / 255, static_cast<float>(p[2]) / 255,
            static_cast<float>(p[3]) / 255};
}

void Image::paste(const Image& other, int x, int y) {
    // `from` and `to` are columns of `other`. If it is 4 wide and pasted at x = -1 into a picture
    // 10 wide, its columns 1 to 3 land in columns 0 to 2; at x = 8, only its columns 0 and 1 are
    // copied.
    int from = std::max(0, -x), to = std::min(other.width, width - x);
    // Without this, a paste entirely beside the picture would give a negative width, which becomes
    // a huge size in memcpy.
    if (from >= to) return;
    for (int row = std::max(0, -y); row < std::min(other.height, height - y); row++)
        std::memcpy(at(x + from, y + row), other.at(from, row), static_cast<size_t>(to - from) * 4);
}

Image Image::part(int x, int y, int width, int height) const {
    Image result(width, height);
    // Shifts the whole picture so that (x, y) lands at the corner, and paste() cuts off the rest.
    // Where the part reaches beyond this picture, it stays transparent.
    result.paste(*this, -x, -y);
    return result;
}

// Colours are averaged with their alpha as weight, so that transparent pixels do not tint the result.
Image Image::scaled(int newWidth, int newHeight) const {
    Image result(newWidth, newHeight);
    if (empty() || result.empty()) return result;
    float stepX = static_cast<float>(width) / static_cast<float>(newWidth);
    float stepY = static_cast<float>(height) / static_cast<float>(newHeight);
    for (int y = 0; y < newHeight; y++)
        for (int x = 0; x < newWidth; x++) {
            float left = static_cast<float>(x) * stepX, right = left + stepX;
            float top = static_cast<float>(y) * stepY, bottom = top + stepY;
            float sum[4] = {}, area = 0;
            // Visits the old pixels that the new one touches. From width 3 to 2, stepX is 1.5: new
            // pixel 0 takes all of old pixel 0 and half of pixel 1. The bounds stop at the
            // picture's edge even if rounding puts `right` or `bottom` beyond it.
            for (int sy = static_cast<int>(top); sy < std::min<float>(bottom, static_cast<float>(height)); sy++)
                for (int sx = static_cast<int>(left); sx < std::min<float>(right, static_cast<float>(width)); sx++) {
                    float covered =
                        (std::min(right, static_cast<float>(sx + 1)) - std::max(left, static_cast<float>(sx))) *
                        (std::min(bottom, static_cast<float>(sy + 1)) - std::max(top, static_cast<float>(sy)));
                    const uint8_t* p = at(sx, sy);
                    float alpha = covered * static_cast<float>(p[3]);
                    for (int i = 0; i < 3; i++) sum[i] += alpha * static_cast<float>(p[i]);
                    sum[3] += alpha;
                    area += covered;
                }
            uint8_t* to = result.at(x, y);
            // Colour is divided by the summed alpha, but alpha by the area. An opaque red pixel
            // averaged with a transparent one stays fully red, with alpha 128. Where everything is
            // transparent, the test avoids a division by zero.
            for (int i = 0; i < 3; i++) to[i] = sum[3] > 0 ? static_cast<uint8_t>(sum[i] / sum[3] + 0.5f) : 0;
            to[3] = area > 0 ? static_cast<uint8_t>(sum[3] / area + 0.5f) : 0;
        }
    return result;
}

std::optional<Image::Size> Image::sizeOf(std::string_view bytes) {
    Size size = isPng(bytes) ? PngReader(bytes).size : isJpeg(bytes) ? JpegReader(bytes).size : Size();
    // Applies the same size limits as decode(), which can still fail later on damaged data or too
    // many scans.
    return isAcceptable(size) ? std::optional(size) : std::nullopt;
}

std::optional<Image> Image::decode(std::string_view bytes) {
    if (isPng(bytes)) return decodeWith<PngReader>(bytes);
    if (isJpeg(bytes)) return decodeWith<JpegReader>(bytes);
    return {};
}

std::string Image::png() const {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(width);
    png.height = static_cast<png_uint_32>(height);
    png.format = PNG_FORMAT_RGBA;
    if (empty()) return {};
    // The macro computes an upper bound from width, height and format, so these must be set
    // before. `size` passes this capacity in and returns the length really written.
    std::string bytes(PNG_IMAGE_PNG_SIZE_MAX(png), '\0');
    png_alloc_size_t size = bytes.size();
    if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, pixels.data(), 0, nullptr)) size = 0;
    bytes.resize(size);
    return bytes;
}

std::string Image::jpeg(int quality) const {
    if (empty()) return {};
    tjhandle encoder = tjInitCompress();
    unsigned char* packed = nullptr;
    unsigned long size = 0;
    bool done =
        tjCompress2(encoder, pixels.data(), width, 0, height, TJPF_RGBA, &packed, &size, TJSAMP_420, quality, 0) == 0;
    // TurboJPEG allocated `packed`, so the bytes are copied before tjFree() releases them.
    std::string bytes(reinterpret_cast<const char*>(packed), done ? size : 0);
    tjFree(packed);
    tjDestroy(encoder);
    return bytes;
}

bool Image::write(const std::string& path) const {
    // Without a dot, rfind() returns npos, for which substr() would throw; the minimum gives an
    // empty ending instead, and so a PNG.
    std::string ending = lower(path.substr(std::min(path.rfind('.'), path.size())));
    std::string bytes = ending == ".jpg" || ending == ".jpeg" ? jpeg() : png();
    std::ofstream file(path, std::ios::binary);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Flushing first matters, since a full disk may show only when the buffered bytes are written.
    return !bytes.empty() && file.flush().good();
}

} // namespace engine
