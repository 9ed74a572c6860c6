#include "engine/draw/Image.h"

#include <gtest/gtest.h>

#include <map>

#include "engine/base/Log.h"
#include "engine/draw/Atlas.h"

using namespace engine;

namespace {

Image colorful(int width, int height) {
    Image image(width, height);
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++) {
            uint8_t* p = image.at(x, y);
            p[0] = static_cast<uint8_t>(x * 255 / width);
            p[1] = static_cast<uint8_t>(y * 255 / height);
            p[2] = 90;
            p[3] = static_cast<uint8_t>(255 - x);
        }
    return image;
}

TEST(Images, CanBeWrittenAndRead) {
    Image image = colorful(40, 30);
    auto png = Image::decode(image.png());
    ASSERT_TRUE(png);
    EXPECT_EQ(png->pixels, image.pixels);

    std::string bytes = image.jpeg(95);
    auto size = Image::sizeOf(bytes);
    ASSERT_TRUE(size);
    EXPECT_EQ(size->width, 40);
    EXPECT_EQ(size->height, 30);
    auto jpeg = Image::decode(bytes);
    ASSERT_TRUE(jpeg);
    EXPECT_NEAR(jpeg->color(20, 15).r, 0.5f, 0.05f);
    EXPECT_EQ(jpeg->color(39, 0).a, 1);
}

TEST(Images, RefuseBrokenFiles) {
    std::string png = colorful(40, 30).png(), jpeg = colorful(40, 30).jpeg();
    std::string huge = png;
    for (size_t i : {16, 17, 20, 21}) huge[i] = '\x7f';
    for (const std::string& bytes :
         {std::string(), std::string("GIF89a"), png.substr(0, 70), jpeg.substr(0, 15), huge, std::string(400, '\xff')})
        EXPECT_FALSE(Image::decode(bytes)) << bytes.size();
}

TEST(Images, ScaleWithoutColoursOfTransparentPixels) {
    Image image(4, 4, {0, 1, 0, 0}); // transparent green
    image.paste(Image(2, 4, {1, 0, 0, 1}), 0, 0);
    Image small = image.scaled(1, 1);
    EXPECT_EQ(small.color(0, 0).r, 1);
    EXPECT_EQ(small.color(0, 0).g, 0);
    EXPECT_NEAR(small.color(0, 0).a, 0.5f, 0.01f);
}

TEST(Atlases, KeepAllPicturesWhole) {
    std::vector<Atlas::Picture> pictures;
    for (int i = 0; i < 60; i++) {
        Image image(20 + i * 7, 10 + i * 11 % 300,
                    {static_cast<float>(i) / 60, 1 - static_cast<float>(i) / 60, 0.5f, 1});
        pictures.push_back({"picture " + std::to_string(i), image, {1, 2, 3, static_cast<float>(i)}});
    }
    Atlas packed("first", pictures);
    Atlas read("second", packed.index(), packed.pages());
    for (const Atlas* atlas : {&packed, &read}) {
        std::map<Texture*, Image> pages;
        EXPECT_EQ(atlas->sprite("picture"), nullptr);
        for (const auto& picture : pictures) {
            const Atlas::Sprite* sprite = atlas->sprite(picture.name);
            ASSERT_TRUE(sprite && sprite->texture);
            EXPECT_EQ(sprite->border, picture.border);
            Image& page = pages[sprite->texture.get()];
            if (page.empty()) page = sprite->texture->image();
            auto x = static_cast<int>(std::lround(sprite->area.x * static_cast<float>(page.width)));
            auto y = static_cast<int>(std::lround((1 - sprite->area.top()) * static_cast<float>(page.height)));
            EXPECT_EQ(page.part(x, y, sprite->width, sprite->height).pixels, picture.image.pixels) << picture.name;
            EXPECT_EQ(page.color(x - 1, y - 1), picture.image.color(0, 0)); // the atlas repeats a picture's rim
        }
    }
}

TEST(Atlases, SizesOfDensePicturesAreInUnits) {
    Atlas packed("first", {{"gold", colorful(40, 20), {4, 4, 4, 4}}}, Atlas::density("gold 4 4 4 4\ndensity 2\n"));
    Atlas read("second", packed.index(), packed.pages());
    for (const Atlas* atlas : {&packed, &read}) {
        const Atlas::Sprite& sprite = *atlas->sprite("gold");
        EXPECT_EQ(sprite.width, 20);
        EXPECT_EQ(sprite.height, 10);
        EXPECT_NEAR(sprite.area.width * static_cast<float>(sprite.texture->width()), 40, 0.01f);
    }
}

TEST(Atlases, ReadPicturesWithTheirBorders) {
    LogCapture log;
    log::setConsole(false);
    auto pictures = Atlas::readPictures({{"button.png", colorful(20, 20).png()},
                                         {"face.one.JPG", colorful(30, 10).jpeg()},
                                         {"broken.png", "nothing"},
                                         {"sprites.txt", ""}},
                                        "# nine-patches\nbutton 6 6 5 4\nface 1 2\n");
    log::setConsole(true);
    ASSERT_EQ(pictures.size(), 2u);
    EXPECT_EQ(pictures[0].name, "button");
    EXPECT_EQ(pictures[0].border, (Border{6, 6, 5, 4}));
    EXPECT_EQ(pictures[1].name, "face.one");
    EXPECT_EQ(pictures[1].image.width, 30);
    EXPECT_EQ(log.count(LogKind::Error), 2);
}

} // namespace
