#include "engine/draw/Figure.h"

#include <cstring>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/store/Content.h"
#include "tests/engine/draw/Screen.h"

using namespace engine;

namespace {

// A glTF file with a flag of size 1 x 2. Its lower edge follows the bone "Pole". Its upper edge follows "Tip", a bone
// at half height that turns by 90 degrees within a second.
std::string flagFile() {
    std::string data;
    auto add = [&](std::initializer_list<float> values) {
        for (float value : values) data.append(reinterpret_cast<const char*>(&value), 4);
    };
    add({0, 0, 0, 1, 0, 0, 1, 2, 0, 0, 2, 0});             // byte 0: positions
    add({1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0}); // byte 48: weights of the bones
    add({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0,  0, 1,
         1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, -1, 0, 1});                // byte 112: inverse bind matrices
    add({0, 1});                                                           // byte 240: times of the animation
    add({0, 0, 0, 1, 0, 0, 0.70710678f, 0.70710678f});                     // byte 248: rotations of "Tip"
    for (char bone : {0, 0, 1, 1}) data += std::string{bone, 0, 0, 0};     // byte 280: the bone of each corner
    for (char corner : {0, 1, 2, 0, 2, 3}) data += std::string{corner, 0}; // byte 296: corners of two triangles
    auto view = [](int at, int length) {
        return format("{{\"buffer\":0,\"byteOffset\":{0},\"byteLength\":{1}}}", at, length);
    };
    auto accessor = [](int view, int type, int count, const char* shape) {
        return format("{{\"bufferView\":{0},\"componentType\":{1},\"count\":{2},\"type\":\"{3}\"}}", view, type, count,
                      shape);
    };
    return "{\"asset\":{\"version\":\"2.0\"},\"buffers\":[{\"byteLength\":" + std::to_string(data.size()) +
           ",\"uri\":\"data:application/octet-stream;base64," + base64(data) + "\"}],\"bufferViews\":[" +
           joined({view(0, 48), view(48, 64), view(112, 128), view(240, 8), view(248, 32), view(280, 16),
                   view(296, 12)},
                  ",") +
           "],\"accessors\":[" +
           joined({accessor(0, 5126, 4, "VEC3"), accessor(1, 5126, 4, "VEC4"), accessor(2, 5126, 2, "MAT4"),
                   accessor(3, 5126, 2, "SCALAR"), accessor(4, 5126, 2, "VEC4"), accessor(5, 5121, 4, "VEC4"),
                   accessor(6, 5123, 6, "SCALAR")},
                  ",") +
           "],\"meshes\":[{\"name\":\"Cloth\",\"primitives\":[{\"attributes\":{\"POSITION\":0,\"WEIGHTS_0\":1,\"JOINTS_"
           "0\":5},\"indices\":6}]}],"
           "\"nodes\":[{\"name\":\"Cloth\",\"mesh\":0,\"skin\":0},{\"name\":\"Pole\",\"children\":[2]},{\"name\":"
           "\"Tip\",\"translation\":[0,1,0]}],"
           "\"skins\":[{\"joints\":[1,2],\"inverseBindMatrices\":2}],"
           "\"animations\":[{\"name\":\"Wave\",\"channels\":[{\"sampler\":0,\"target\":{\"node\":2,\"path\":"
           "\"rotation\"}}],"
           "\"samplers\":[{\"input\":3,\"output\":4}]}]}";
}

struct Figures : Screen {
    Model flag{"flag", flagFile()};
    Controller controller{"flag", "[Wave] length=2\n"};
    Object& addFlag(Object& object) {
        object.add<Animator>().controller = controller;
        Figure& figure = object.add<Figure>();
        figure.model = flag;
        figure.onCreated(); // add() has called this already, but without a model
        return object;
    }
};

TEST_F(Figures, FollowBonesThatClipsMove) {
    Object& object = World::make("Flag");
    Object& lamp = object.addChild("Tip").addChild("Lamp"); // the figure uses this "Tip" as its bone
    lamp.transform().setLocalPosition({0, 1, 0});
    addFlag(object);
    EXPECT_EQ(object.find("Tip")->path(), "Flag/Pole/Tip");
    SkinRenderer& cloth = *object.below<SkinRenderer>();
    EXPECT_EQ(cloth.bounds(), (Box{{-1, 0, 0}, {0, 2, 0}})); // glTF is right-handed, so x is mirrored

    Camera& camera = World::make("Camera").add<Camera>();
    camera.orthographic = true;
    camera.orthographicSize = 3;
    camera.transform().setPosition({0, 0, 5});
    camera.transform().setRotation(Quaternion::euler(0, 180, 0));
    World::frame(2 - 1.0 / 60);
    Image image = shown(); // the bone "Tip" has turned by 90 degrees now
    EXPECT_NEAR(lamp.transform().position().x, 1, 1e-4f);
    EXPECT_NEAR(lamp.transform().position().y, 1, 1e-4f);
    EXPECT_NEAR(cloth.bounds().high.x, 1, 1e-4f);
    auto seen = [&](float x, float y) {
        return image.color(160 - static_cast<int>(x * 30), 90 - static_cast<int>(y * 30)).r > 0.3f;
    };
    EXPECT_TRUE(seen(-0.5f, 0.3f) && seen(0.5f, 1.2f));
    EXPECT_FALSE(seen(-0.5f, 1.7f) || seen(0.5f, 0.2f));
}

TEST_F(Figures, ClonesHaveTheirOwnBonesAndMaterials) {
    Object& first = addFlag(World::make("Flag"));
    first.below<SkinRenderer>()->ownMaterial()->setColor({1, 0, 0, 1});
    Object& second = clone(first);
    EXPECT_EQ(second.allBelow<SkinRenderer>().size(), 1u);
    auto& cloth = *second.below<SkinRenderer>();
    EXPECT_EQ(cloth.material()->color(), (Color{1, 0, 0, 1}));
    EXPECT_NE(cloth.material(), first.below<SkinRenderer>()->material());
    EXPECT_EQ(cloth.bone(1), second.find("Tip"));
    second.transform().setPosition({5, 0, 0});
    EXPECT_EQ(cloth.bounds().high.x, 5);
    first.destroyNow();
    World::frame(0.1);
    EXPECT_EQ(cloth.material()->color(), (Color{1, 0, 0, 1}));
}

TEST_F(Figures, AddTheirClipsToThoseOfTheTemplate) {
    Clip bow("Bow", "length=1"), wave("Wave", "length=3");
    Object& object = World::make("Flag");
    auto& animator = object.add<Animator>();
    animator.clips = {bow, wave};
    Figure& figure = object.add<Figure>();
    figure.model = flag;
    figure.without = {"Tip"};
    figure.onCreated();
    ASSERT_EQ(animator.clips.size(), 2u); // the template's "Wave" replaces that of the model
    EXPECT_EQ(animator.clips[1]->length, 3);
    EXPECT_EQ(object.find("Tip")->transform().localScale(), Vector3());
    animator.clips = {bow};
    figure.onCreated();
    EXPECT_EQ(animator.clips.size(), 2u);
}

TEST_F(Figures, BrokenFilesThrow) {
    std::string whole = flagFile();
    auto changed = [&](const char* what, const char* with) { return replaced(whole, what, with); };
    for (auto& text :
         {std::string("glTF"), std::string("{}"), whole.substr(0, 900), changed("\"count\":6", "\"count\":600"),
          changed("\"joints\":[1,2]", "\"joints\":[1,9]"), changed("\"children\":[2]", "\"children\":[1]"),
          changed("\"POSITION\":0", "\"POSITION\":77"), changed("\"type\":\"MAT4\"", "\"type\":\"VEC2\"")})
        EXPECT_THROW(Model("broken", text), Error) << text.substr(0, 40);
}

} // namespace
