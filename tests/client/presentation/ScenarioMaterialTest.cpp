/*
 * Sends face numbers to a copy of a template hero and checks which texture its material then
 * shows, and at which offset and scale. The component gives the copy a material of its own with
 * the face shader, so the shared material must keep its plain one.
 */
#include "client/presentation/ScenarioMaterial.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"

namespace game {

TEST(ScenarioMaterial, ShowsTheFaceThatAnAnimationNames) {
    Shader plain("Plain", "uniform vec4 _Color = vec4(1);");
    Shader faces("Faces",
                 "uniform vec4 _Color = vec4(1);\nuniform sampler2D _FaceTex;\n"
                 "uniform vec4 _FaceTex_Laid = vec4(1, 1, 0, 0);");
    Material skin("Skin", plain);
    Texture calm("Calm", 4, 4), merry("Merry", 4, 4);

    Object& hero = World::makeTemplate("Hero");
    auto& body = World::makeTemplate("Body", &hero).add<SkinRenderer>();
    body.materials = {skin};
    auto& chooser = hero.add<ScenarioMaterial>();
    chooser.FaceShader = faces;
    chooser.FaceRect = {0.25f, 0.5f, 2, 4};
    chooser.FaceList = {calm, merry};
    Object& actor = clone(hero);
    Material& shown = *actor.below<SkinRenderer>()->ownMaterial();
    EXPECT_EQ(shown.shader(), &faces);
    EXPECT_EQ(skin.shader(), &plain) << "others wear it too";

    // FaceRect gives the offset (0.25, 0.5) and the scale (2, 4). The list has two faces, so 2 and
    // -1 are both outside it: they remove the texture and set the scale to -1.
    const struct {
        int index;
        const Texture* face;
        Vector2 offset, scale;
    } cases[] = {{1, &merry, {0.25f, 0.5f}, {2, 4}},
                 {2, nullptr, {}, {-1, -1}},
                 {0, &calm, {0.25f, 0.5f}, {2, 4}},
                 {-1, nullptr, {}, {-1, -1}}};
    for (auto& [index, face, offset, scale] : cases) {
        shown.setColor({1, 0, 0}); // as the light of a scene does
        actor.send("OnFace", index);
        EXPECT_EQ(shown.texture("_FaceTex"), face) << index;
        EXPECT_EQ(shown.textureOffset("_FaceTex"), offset);
        EXPECT_EQ(shown.textureScale("_FaceTex"), scale);
        // Changing the face must not undo other changes to the material.
        EXPECT_EQ(shown.color(), Color(1, 0, 0));
    }
    // The hero refers to shaders and textures that are local to this test, so it must go before
    // they do.
    hero.destroyNow();
    World::reset();
}

} // namespace game
