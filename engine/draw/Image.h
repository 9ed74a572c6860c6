#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

// A picture in memory: four bytes per pixel (red, green, blue, alpha, not premultiplied), upper row first.
struct Image {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    Image() = default;
    Image(int width, int height, Color fill = {0, 0, 0, 0});
    bool empty() const { return pixels.empty(); }
    const uint8_t* at(int x, int y) const {
        return &pixels[(static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)) * 4];
    }
    uint8_t* at(int x, int y) { return const_cast<uint8_t*>(static_cast<const Image*>(this)->at(x, y)); }
    Color color(int x, int y) const;
    void paste(const Image& other, int x, int y); // overwrites the pixels at this position; parts outside are cut off
    Image part(int x, int y, int width, int height) const;
    Image scaled(int width, int height) const; // each new pixel is the average of the old pixels that it covers

    // Decodes a PNG or JPEG file. Returns nullopt if the file is damaged or the picture too large. Can be called
    // on any thread.
    static std::optional<Image> decode(std::string_view bytes);
    struct Size {
        int width = 0, height = 0;
    };
    static std::optional<Size> sizeOf(std::string_view bytes); // reads only the header
    std::string png() const;
    std::string jpeg(int quality = 85) const; // without alpha
    bool write(const std::string& path) const; // as JPEG if the path ends in .jpg or .jpeg, otherwise as PNG
};

} // namespace engine
