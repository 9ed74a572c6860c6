#include "engine/draw/Edges.h"

#include <cstddef>
#include <cstring>
#include <vector>

namespace engine {
namespace {

// Neighbouring pixels whose brightness (0..255) differs by more than this have an edge between them.
constexpr uint8_t threshold = 22;
constexpr int margin = 2; // pixels along the picture's border that are not searched for edges

// Above: the pixel differs from the pixel above. Beside: the pixel differs from the pixel on its right.
enum Edge : uint8_t { Above = 1, Beside = 2 };

// Without multisampling, a slanted edge looks like stairs. Near both ends of a step, pixels are mixed with the colour
// on the other side of the edge: by half at the very end, and less towards the middle.
struct Stairs {
    uint8_t* pixels;
    const uint8_t* edges;
    ptrdiff_t width;

    void smoothStep(ptrdiff_t at, Edge edge) const {
        const ptrdiff_t along = edge == Above ? 1 : width, across = edge == Above ? width : 1;
        if (edges[at - along] & edge) return; // not the first pixel of the step
        int length = 1;
        while (edges[at + length * along] & edge) length++;
        const Edge other = edge == Above ? Beside : Above;
        const ptrdiff_t last = at + (length - 1) * along;
        cut(at, along, across, length, turn(at - along, across, other));
        cut(last, -along, across, length, turn(last, across, other));
    }

    // Returns where the next step of the stairs lies: 1 in the direction `across`, -1 in the opposite direction, 0 if
    // the edge ends or has a corner.
    int turn(ptrdiff_t at, ptrdiff_t across, Edge other) const {
        const bool back = edges[at] & other, on = edges[at + across] & other;
        if (back == on) return 0;
        return on ? !(edges[at + 2 * across] & other) : -!(edges[at - across] & other);
    }

    void cut(ptrdiff_t at, ptrdiff_t along, ptrdiff_t across, int length, int turn) const {
        if (turn == 0) return;
        const int whole = 32 * 256 / length;
        for (int left = length; left > 0; left -= 2, at += along) {
            const int share = (left > 1 ? 4 * left - 4 : 1) * whole / 256; // 0..256; about 128 at the end of the step
            if (turn > 0) mix(at + across, at, share);
            else mix(at, at + across, share);
        }
    }

    void mix(ptrdiff_t into, ptrdiff_t from, int share) const {
        uint8_t* pixel = pixels + into * 4;
        const uint8_t* other = pixels + from * 4;
        for (int i = 0; i < 3; i++) pixel[i] = static_cast<uint8_t>(pixel[i] + (other[i] - pixel[i]) * share / 256);
    }
};

uint8_t difference(uint8_t a, uint8_t b) { return a > b ? a - b : b - a; }

} // namespace

void smoothEdges(uint8_t* pixels, int width, int height) {
    if (width <= 2 * margin || height <= 2 * margin) return;
    const auto row = static_cast<size_t>(width), count = row * static_cast<size_t>(height);
    static std::vector<uint8_t> light, edges; // static, so that the next frame reuses their memory
    light.resize(count);
    edges.assign(count + 8, 0);
    uint8_t *brightness = light.data(), *found = edges.data();
    for (size_t i = 0; i < count; i++)
        brightness[i] = static_cast<uint8_t>((pixels[i * 4] + 2 * pixels[i * 4 + 1] + pixels[i * 4 + 2]) / 4);
    for (size_t y = margin; y < static_cast<size_t>(height) - margin; y++)
        for (size_t i = y * row + margin; i < (y + 1) * row - margin; i++) {
            const uint8_t above = difference(brightness[i], brightness[i + row]) > threshold ? Above : 0;
            const uint8_t beside = difference(brightness[i], brightness[i + 1]) > threshold ? Beside : 0;
            found[i] = above | beside;
        }
    const Stairs stairs{pixels, found, width};
    for (size_t i = 0; i < count; i += 8) {
        uint64_t eight = 0; // eight pixels are checked at once, since most have no edge
        std::memcpy(&eight, found + i, 8);
        if (eight == 0) continue;
        for (size_t at = i; at < i + 8; at++) {
            if (found[at] & Above) stairs.smoothStep(static_cast<ptrdiff_t>(at), Above);
            if (found[at] & Beside) stairs.smoothStep(static_cast<ptrdiff_t>(at), Beside);
        }
    }
}

} // namespace engine
