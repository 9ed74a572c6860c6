#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

// A picture in memory: four bytes a pixel (red, green, blue, alpha, not premultiplied), the upper row first.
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
    void paste(const Image& other, int x, int y); // replaces what was there; what lies outside is cut off
    Image part(int x, int y, int width, int height) const;
    Image scaled(int width, int height) const; // smooth, also to a small part of the size

    // PNG or JPEG. None when it cannot be read. May run on any thread.
    static std::optional<Image> decode(std::string_view bytes);
    static std::optional<Image> read(const std::string& path);
    struct Size {
        int width = 0, height = 0;
    };
    static std::optional<Size> sizeOf(std::string_view bytes); // reads the first bytes only
    std::string png() const;
    std::string jpeg(int quality = 85) const; // without alpha
    bool write(const std::string& path) const; // by the name's ending: .png, .jpg
};

} // namespace engine
