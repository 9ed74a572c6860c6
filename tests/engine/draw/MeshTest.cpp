#include "engine/draw/MeshRenderer.h"

#include <unistd.h>

#include <cmath>
#include <cstdlib>
#include <set>
#include <string>

#include "engine/store/Content.h"
#include "tests/engine/draw/Screen.h"

using namespace engine;

namespace {

struct Meshes : Screen {
    Camera* camera = nullptr;
    void SetUp() override {
        Screen::SetUp();
        if (HasFatalFailure()) return;
        camera = &World::make("Camera").add<Camera>();
        camera->fieldOfView = 35;
        camera->background = {0.55f, 0.66f, 0.62f, 1};
        camera->transform().setPosition({0, 2.2f, -6});
        camera->transform().lookAt({0, 0.6f, 0});
    }
    static MeshRenderer& shape(const char* mesh, std::vector<const char*> materials, Vector3 at,
                               Vector3 scale = {1, 1, 1}) {
        auto& renderer = World::make(mesh).add<MeshRenderer>();
        renderer.mesh = loadAsset<Mesh>(mesh);
        for (auto* name : materials) renderer.materials.push_back(loadAsset<Material>(name));
        renderer.transform().setPosition(at);
        renderer.transform().setLocalScale(scale);
        return renderer;
    }
};

TEST_F(Meshes, AreLitWithOutlineAndShadow) {
    shape("disc", {"lit"}, {}, {9, 1, 9}).ownMaterial()->setColor({0.72f, 0.62f, 0.45f, 1});
    auto& ball = shape("ball", {"lit", "outline"}, {-1.6f, 0.5f, 0});
    ball.ownMaterial()->setColor({0.85f, 0.32f, 0.25f, 1});
    ball.ownMaterial(1)->set("_Width", 0.02f);
    auto& cube = shape("cube", {"lit"}, {0, 0.5f, 0});
    cube.transform().setRotation(Quaternion::euler(0, 30, 0));
    cube.ownMaterial()->setColor({0.35f, 0.55f, 0.8f, 1});
    shape("tube", {"glass"}, {1.6f, 0.5f, 0}).ownMaterial()->setColor({0.4f, 0.8f, 0.5f, 0.5f});
    for (float x : {-1.6f, 0.0f, 1.6f})
        drawMesh(*loadAsset<Mesh>("disc"), *loadAsset<Material>("shadow"),
                 Matrix::placed({x, 0.01f, 0}, {}, {1.5f, 1, 1.5f}));
    Image image = shown();
    auto at = [&](int x, int y) { return image.color(x, y); };
    EXPECT_GT(at(80, 90).r, at(100, 108).r + 0.15f); // lit and shaded side of the ball
    EXPECT_LT(at(60, 97).r, 0.3f);                   // outline
    EXPECT_GT(at(232, 100).g, at(152, 104).g);       // the ground behind green glass
    EXPECT_LT(at(90, 122).r, at(90, 160).r - 0.1f);  // shadow spot below the ball
    Image next = shown();                            // drawMesh drew the shadow for one frame only
    EXPECT_GT(next.color(90, 122).r, at(90, 122).r + 0.1f);
}

TEST_F(Meshes, KeepTheirShapeInAHitFlash) {
    auto& ball = shape("ball", {"lit"}, {0, 0.6f, 0}, {2, 2, 2});
    ball.ownMaterial()->setColor({0.6f, 0.35f, 0.3f, 1});
    Image before = shown();
    ball.ownMaterial()->set("_AdditiveColor", Color{0.5f, 0.5f, 0.5f, 0.5f});
    Image image = shown();
    Color light = image.color(145, 70), shade = image.color(180, 120);
    EXPECT_GT(light.r, before.color(145, 70).r + 0.05f);
    EXPECT_LT(light.r, 0.95f);
    EXPECT_GT(light.r, shade.r + 0.04f);
}

TEST_F(Meshes, GetTheirOwnMaterialsWhenWritten) {
    Material& shared = *loadAsset<Material>("lit");
    MeshRenderer &a = shape("cube", {"lit"}, {}), &b = shape("cube", {"lit"}, {});
    EXPECT_EQ(a.material(), &shared);
    Ref<Material> own = a.ownMaterial();
    own->setColor({1, 0, 0, 1});
    own->set("_Wings", 2.0f); // the shader has no such value
    EXPECT_EQ(a.ownMaterial(), own.get());
    EXPECT_TRUE(b.material() == &shared && shared.color() == Color() && !own->has("_Wings"));

    std::unique_ptr<Material> stone = shared.copy();
    // Sets a shared material that is different in each frame. The renderer's own copy must follow.
    for (int frame = 0; frame < 3; frame++) {
        stone->set("_Color", Color{0, 0, static_cast<float>(frame), 1});
        a.setMaterial(stone.get());
        a.ownMaterial()->set("_AdditiveColor", Color{0, 0, 0, 0});
        EXPECT_EQ(a.material()->color().b, static_cast<float>(frame));
        EXPECT_NE(a.material(), stone.get());
    }
    a.setMaterial(own.get());
    EXPECT_EQ(a.ownMaterial()->color(), (Color{1, 0, 0, 1}));

    Object& copy = clone(a.object());
    copy.component<MeshRenderer>()->ownMaterial()->setColor({0, 1, 0, 1});
    EXPECT_EQ(own->color(), (Color{1, 0, 0, 1}));
    MeshRenderer& bare = World::make("Bare").add<MeshRenderer>();
    EXPECT_EQ(bare.ownMaterial(), nullptr);
    shown();
}

TEST_F(Meshes, HalosFadeNearWhatIsBehindThem) {
    for (int samples : {0, 4}) {
        Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 320, .height = 180, .samples = samples});
        camera->background = {0, 0, 0, 1};
        camera->transform().setPosition({0, 0, -6});
        camera->transform().lookAt({0, 0, 0});
        auto& wall = shape("cube", {"lit"}, {0, 0, 1}, {20, 20, 2}); // its front is at z = 0
        wall.ownMaterial()->setColor({0, 0, 0, 1});
        auto& halo = shape("square", {"halo"}, {0, 0, -0.02f}, {3, 3, 1});
        auto bright = [&] { return shown().color(160, 90).r; };
        EXPECT_LT(bright(), 0.2f) << samples;
        halo.transform().setPosition({0, 0, -0.25f});
        EXPECT_NEAR(bright(), 0.5f, 0.15f) << samples;
        halo.transform().setPosition({0, 0, -1});
        EXPECT_GT(bright(), 0.95f) << samples;
        wall.object().destroyNow();
        halo.object().destroyNow();
    }
}

// Runs the test above with other OpenGL versions, since some drivers accept faults that others reject. Mesa reads these
// environment variables only when a program starts, so each version needs a new program.
TEST_F(Meshes, HalosFadeWithOtherDrivers) {
    const std::string program = "/proc/" + std::to_string(getpid()) + "/exe",
                      test = " --gtest_brief=1 --gtest_filter=Meshes.HalosFadeNearWhatIsBehindThem";
    for (const std::string driver : {"MESA_GL_VERSION_OVERRIDE=3.3 MESA_EXTENSION_OVERRIDE=-GL_ARB_ES2_compatibility ",
                                     "MESA_GL_VERSION_OVERRIDE=2.1 "}) // too old, so the renderer uses OpenGL ES
        EXPECT_EQ(std::system(("env -u GTEST_TOTAL_SHARDS -u GTEST_SHARD_INDEX " + driver + program + test).c_str()), 0)
            << driver;
}

TEST_F(Meshes, HaveNoSamplesAtLowQuality) {
    Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 320, .height = 180, .samples = 4});
    auto& square = shape("square", {"plain"}, {0, 0.5f, 0});
    square.transform().setRotation(Quaternion::euler(0, 0, 30));
    auto colours = [&] {
        Image image = shown();
        std::set<float> seen;
        for (int x = 0; x < image.width; x++) seen.insert(image.color(x, image.height / 2).r);
        return seen.size();
    };
    EXPECT_GT(colours(), 2u);
    Graphics::setQuality(0);
    EXPECT_EQ(colours(), 2u);
    Graphics::setQuality(9);
    EXPECT_EQ(Graphics::quality(), Graphics::highestQuality);
    EXPECT_GT(colours(), 2u);
    Graphics::stop(); // the next test starts without multisampling
}

// The lower edge of a slightly turned square must rise evenly, not in steps of whole pixels.
TEST_F(Meshes, HaveSmoothEdgesAtLowQualityWithoutCard) {
    if (Graphics::cardName().find("llvmpipe") == std::string::npos) GTEST_SKIP();
    Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 640, .height = 480});
    Graphics::setQuality(0);
    camera->background = {0, 0, 0, 1};
    shape("square", {"plain"}, {0, 0.5f, 0}, {3, 3, 1}).transform().setRotation(Quaternion::euler(0, 0, 5));
    const Image image = shown();
    float last = 0;
    for (int x = 280; x < 360; x++) {
        float white = 0;
        for (int y = image.height / 2; y < image.height; y++) white += image.color(x, y).r;
        if (last > 0) EXPECT_LT(std::abs(white - last), 0.35f) << x;
        last = white;
    }
    EXPECT_GT(last, 10);
    Graphics::stop();
}

} // namespace
