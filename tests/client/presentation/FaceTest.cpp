#include "client/presentation/Face.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/Figure.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/Texture.h"
#include "engine/store/Content.h"
#include "tests/Soon.h"

namespace game {

// A mood changes only two parts of a character's texture: the face, and the last pixel, which stores which eyes, mouth
// and brows were painted.
TEST(Face, ChangesOnlyItselfAndCanBecomePlainAgain) {
    const ContentFolder content("content");
    for (const char* name : {"Knight_Red", "Goblin_Red", "Berserker_Ice"}) {
        const auto own = Image::decode(content.read("pictures/figures/" + std::string(name) + ".png").value_or(""));
        ASSERT_TRUE(own) << name;
        EXPECT_EQ(inMood(*own, FACE_MOOD::Plain).pixels, own->pixels) << name;
        const Image laughing = inMood(*own, FACE_MOOD::Laughing);
        ASSERT_FALSE(laughing.empty()) << name;
        int changed = 0, elsewhere = 0;
        for (int y = 0; y < FigurePicture::Size - 1; y++) // without the last row, where a mood changes one pixel
            for (int x = 0; x < FigurePicture::Size; x++) {
                if (std::equal(own->at(x, y), own->at(x, y) + 4, laughing.at(x, y))) continue;
                const bool isFace = x < FigurePicture::Face && y >= FigurePicture::Size - FigurePicture::Face;
                ++(isFace ? changed : elsewhere);
            }
        EXPECT_GT(changed, 1000) << name;
        EXPECT_EQ(elsewhere, 0) << name;
    }
    EXPECT_TRUE(inMood(Image(64, 64), FACE_MOOD::Angry).empty());
}

struct LivingFace : testing::Test {
    std::shared_ptr<ContentFolder> folder = std::make_shared<ContentFolder>("content");
    LivingFace() { content::add(folder); }
    ~LivingFace() override {
        World::reset();
        content::remove(folder);
    }

    static Face& make(const char* model) {
        Object& speaker = World::make("Speaker");
        Figure& figure = speaker.add<Figure>();
        figure.model = loadAsset<Model>(model);
        figure.onCreated();
        return speaker.add<Face>();
    }
    static const Texture* picture(const Face& face) {
        return face.object().below<MeshDrawing>()->material()->mainTexture();
    }
    static void wait(const Face& face) { // waits until the background thread has painted the face
        ASSERT_TRUE(soonInGame([&] { return face.IsReady(); }));
    }
};

TEST_F(LivingFace, ShowsItsMood) {
    Face& face = make("Knight");
    const Texture* own = picture(face);
    face.Show(FACE_MOOD::Startled);
    wait(face);
    EXPECT_NE(picture(face), own);
    face.Show(FACE_MOOD::Plain);
    EXPECT_EQ(picture(face), own);
}

// A character keeps his old face until the new one is painted, even if so many other faces were painted that the list
// of recent faces has dropped the old one.
TEST_F(LivingFace, StaysUntilTheNextOneIsPainted) {
    // With graphics, painting a face takes a few frames.
    Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 64, .height = 36});
    Face &face = make("Knight"), &other = make("Cleric");
    face.Show(FACE_MOOD::Startled);
    wait(face);
    for (auto mood : enumValues<FACE_MOOD>()) other.Prepare(mood);
    other.Prepare(FACE_MOOD::Laughing);
    const Texture* before = picture(face);
    for (auto mood : {FACE_MOOD::Worried, FACE_MOOD::Angry}) {
        face.Show(mood);
        ASSERT_FALSE(face.IsReady());
        EXPECT_EQ(picture(face), before);
    }
    wait(face);
    EXPECT_NE(picture(face), before);
    Graphics::stop();
}

} // namespace game
