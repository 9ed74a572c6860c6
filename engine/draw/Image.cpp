#include "engine/draw/Image.h"

#include <SDL2/SDL_image.h>
#include <png.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <iterator>

#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

constexpr int64_t MostPixels = 1 << 27; // guards against small files that claim a huge size

uint8_t byteOf(float share) { return static_cast<uint8_t>(clamp01(share) * 255 + 0.5f); }
int number(std::string_view bytes, size_t at, size_t count) {
    int value = 0;
    for (size_t i = 0; i < count; i++) value = value << 8 | static_cast<uint8_t>(bytes[at + i]);
    return value;
}

bool isPng(std::string_view bytes) { return bytes.size() > 24 && bytes.starts_with("\x89PNG\r\n\x1a\n"); }
bool isJpeg(std::string_view bytes) { return bytes.size() > 4 && bytes.starts_with("\xff\xd8\xff"); }

std::optional<Image> decodePng(std::string_view bytes) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&png, bytes.data(), bytes.size())) return {};
    png.format = PNG_FORMAT_RGBA;
    Image image(static_cast<int>(png.width), static_cast<int>(png.height));
    if (png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr)) return image;
    png_image_free(&png);
    return {};
}

std::optional<Image> decodeJpeg(std::string_view bytes) {
    [[maybe_unused]] static const int ready = IMG_Init(IMG_INIT_JPG); // not thread-safe, so only once
    SDL_RWops* memory = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    if (!memory) return {};
    SDL_Surface* read = IMG_LoadJPG_RW(memory);
    SDL_RWclose(memory);
    if (!read) return {};
    SDL_Surface* surface = SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(read);
    if (!surface) return {};
    Image image(surface->w, surface->h);
    size_t row = static_cast<size_t>(surface->w) * 4;
    for (int y = 0; y < surface->h; y++)
        std::memcpy(image.at(0, y), static_cast<uint8_t*>(surface->pixels) + static_cast<ptrdiff_t>(y) * surface->pitch,
                    row);
    SDL_FreeSurface(surface);
    return image;
}

} // namespace

Image::Image(int width, int height, Color fill) : width(std::max(width, 0)), height(std::max(height, 0)) {
    pixels.resize(static_cast<size_t>(this->width) * static_cast<size_t>(this->height) * 4);
    if (fill == Color{0, 0, 0, 0}) return;
    const uint8_t color[] = {byteOf(fill.r), byteOf(fill.g), byteOf(fill.b), byteOf(fill.a)};
    for (size_t i = 0; i < pixels.size(); i++) pixels[i] = color[i % 4];
}

Color Image::color(int x, int y) const {
    const uint8_t* p = at(x, y);
    return {static_cast<float>(p[0]) / 255, static_cast<float>(p[1]) / 255, static_cast<float>(p[2]) / 255,
            static_cast<float>(p[3]) / 255};
}

void Image::paste(const Image& other, int x, int y) {
    int from = std::max(0, -x), to = std::min(other.width, width - x);
    if (from >= to) return;
    for (int row = std::max(0, -y); row < std::min(other.height, height - y); row++)
        std::memcpy(at(x + from, y + row), other.at(from, row), static_cast<size_t>(to - from) * 4);
}

Image Image::part(int x, int y, int width, int height) const {
    Image result(width, height);
    result.paste(*this, -x, -y);
    return result;
}

// Averages weighted by alpha, so that transparent pixels do not tint the result.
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
            for (int i = 0; i < 3; i++) to[i] = sum[3] > 0 ? static_cast<uint8_t>(sum[i] / sum[3] + 0.5f) : 0;
            to[3] = area > 0 ? static_cast<uint8_t>(sum[3] / area + 0.5f) : 0;
        }
    return result;
}

std::optional<Image::Size> Image::sizeOf(std::string_view bytes) {
    Size size;
    if (isPng(bytes)) {
        size = {number(bytes, 16, 4), number(bytes, 20, 4)};
    } else if (isJpeg(bytes)) {
        // Skips segments by their length up to the frame header.
        for (size_t at = 2; at + 9 < bytes.size() && bytes[at] == '\xff';) {
            auto block = static_cast<uint8_t>(bytes[at + 1]);
            bool frame = block >= 0xC0 && block <= 0xCF && block != 0xC4 && block != 0xC8 && block != 0xCC;
            if (frame) {
                size = {number(bytes, at + 7, 2), number(bytes, at + 5, 2)};
                break;
            }
            at += block == 0xFF ? 1 : 2 + static_cast<size_t>(number(bytes, at + 2, 2));
        }
    }
    if (size.width <= 0 || size.height <= 0 || int64_t{size.width} * size.height > MostPixels) return {};
    return size;
}

std::optional<Image> Image::decode(std::string_view bytes) {
    if (!sizeOf(bytes)) return {};
    return isPng(bytes) ? decodePng(bytes) : decodeJpeg(bytes);
}

std::optional<Image> Image::read(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    return decode(std::string(std::istreambuf_iterator<char>(file), {}));
}

std::string Image::png() const {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(width);
    png.height = static_cast<png_uint_32>(height);
    png.format = PNG_FORMAT_RGBA;
    if (empty()) return {};
    std::string bytes(PNG_IMAGE_PNG_SIZE_MAX(png), '\0');
    png_alloc_size_t size = bytes.size();
    if (!png_image_write_to_memory(&png, bytes.data(), &size, 0, pixels.data(), 0, nullptr)) size = 0;
    bytes.resize(size);
    return bytes;
}

std::string Image::jpeg(int quality) const {
    if (empty()) return {};
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(pixels.data()), width, height, 32,
                                                              width * 4, SDL_PIXELFORMAT_RGBA32);
    std::string bytes(pixels.size() + 65536, '\0');
    SDL_RWops* memory = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    bool done = surface && memory && IMG_SaveJPG_RW(surface, memory, 0, quality) == 0;
    bytes.resize(done ? static_cast<size_t>(SDL_RWtell(memory)) : 0);
    if (memory) SDL_RWclose(memory);
    SDL_FreeSurface(surface);
    return bytes;
}

bool Image::write(const std::string& path) const {
    std::string ending = lower(path.substr(std::min(path.rfind('.'), path.size())));
    std::string bytes = ending == ".jpg" || ending == ".jpeg" ? jpeg() : png();
    std::ofstream file(path, std::ios::binary);
    file.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    return !bytes.empty() && file.flush().good();
}

} // namespace engine
