#include "client/presentation/Face.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/Figure.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/Texture.h"
#include "engine/store/Content.h"
#include "tests/Soon.h"

namespace game {

// The moods are painted with what a figure's own picture tells about it.
TEST(Face, ChangesOnlyItselfAndCanBecomePlainAgain) {
    const ContentFolder content("content");
    for (const char* name : {"Knight_Red", "Goblin_Red", "Berserker_Ice"}) {
        const auto own = Image::decode(content.read("pictures/figures/" + std::string(name) + ".png").value_or(""));
        ASSERT_TRUE(own) << name;
        EXPECT_EQ(inMood(*own, FACE_MOOD::Plain).pixels, own->pixels) << name;
        const Image laughing = inMood(*own, FACE_MOOD::Laughing);
        ASSERT_FALSE(laughing.empty()) << name;
        int changed = 0, elsewhere = 0;
        for (int y = 0; y < FigurePicture::Size - 1; y++) // but for the last line, which says what was painted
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

TEST(Face, ShowsItsMoodOnALivingFigure) {
    const auto folder = std::make_shared<ContentFolder>("content");
    content::add(folder);
    Object& speaker = World::make("Speaker");
    Figure& figure = speaker.add<Figure>();
    figure.model = loadAsset<Model>("Knight");
    figure.onCreated();
    const Texture* own = speaker.below<MeshDrawing>()->ownMaterials().at(0)->mainTexture();
    Face& face = speaker.add<Face>();
    face.Show(FACE_MOOD::Startled); // another thread paints it
    EXPECT_TRUE(soonInGame([&] { return speaker.below<MeshDrawing>()->ownMaterials().at(0)->mainTexture() != own; }));
    face.Show(FACE_MOOD::Plain);
    EXPECT_EQ(speaker.below<MeshDrawing>()->ownMaterials().at(0)->mainTexture(), own);
    World::reset();
    content::remove(folder);
}

} // namespace game
