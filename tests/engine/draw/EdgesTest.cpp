#include "engine/draw/Edges.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>

#include "engine/draw/Image.h"

using namespace engine;

namespace {

constexpr int size = 40;

Image smoothed(const std::function<bool(int x, int y)>& isWhite) {
    Image image(size, size, {0, 0, 0, 1});
    for (int y = 0; y < size; y++)
        for (int x = 0; x < size; x++)
            if (isWhite(x, y)) std::fill_n(image.at(x, y), 3, uint8_t{255});
    smoothEdges(image.pixels.data(), size, size);
    return image;
}

int greys(const Image& image) {
    int count = 0;
    for (size_t i = 0; i < image.pixels.size(); i += 4) count += image.pixels[i] != 0 && image.pixels[i] != 255;
    return count;
}

// The edge rises by one pixel in eight columns, so each column has an eighth of a pixel more white than the one before.
TEST(Edges, FollowTheLineThatWasDrawn) {
    for (const bool isTurned : {false, true}) {
        const Image image = smoothed([&](int x, int y) { return isTurned ? x * 8 >= 160 - y : y * 8 >= 160 - x; });
        for (int i = 8; i < 32; i++) {
            float white = 0;
            for (int j = 0; j < size; j++) white += isTurned ? image.color(j, i).r : image.color(i, j).r;
            EXPECT_NEAR(white, 20 + (static_cast<float>(i) - 3.5f) / 8, 0.03f) << i << isTurned;
        }
    }
}

TEST(Edges, StaySharpWhereTheyAreStraight) {
    EXPECT_EQ(greys(smoothed([](int x, int) { return x > 17; })), 0);
    EXPECT_EQ(greys(smoothed([](int x, int y) { return x > 9 && x < 30 && y > 12 && y < 25; })), 0) << "corners";
    EXPECT_GT(greys(smoothed([](int x, int y) { return x > y; })), 0);
}

TEST(Edges, MayReachTheBorder) {
    for (int width = 0; width < 12; width++) {
        Image image(width, 9, {0, 0, 0, 1});
        for (size_t i = 0; i < image.pixels.size(); i += 12) image.pixels[i] = 255;
        smoothEdges(image.pixels.data(), width, 9);
    }
}

} // namespace
