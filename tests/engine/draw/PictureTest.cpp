#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "engine/base/Log.h"
#include "engine/draw/Fader.h"
#include "engine/draw/Geometry.h"
#include "engine/draw/Material.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/WarmUp.h"
#include "engine/store/Content.h"
#include "tests/Soon.h"
#include "tests/engine/draw/Screen.h"

using namespace engine;

namespace {

using Pictures = Screen;

// Draws upright squares in the world. Each square is a separate part, so the renderer sorts them by distance.
struct Squares : Drawable {
    struct Square {
        Vector3 centre;
        float half;
        Material* material;
    };
    static inline std::vector<Square> list;
    static inline Squares* instance = nullptr;
    Geometry shape{{{Attribute::Position, 3}, {Attribute::Uv, 2}}, Geometry::Shape::Strip};
    Squares() {
        shape.setVertices(std::vector<float>{-1, -1, 0, 0, 0, 1, -1, 0, 1, 0, -1, 1, 0, 0, 1, 1, 1, 0, 1, 1}.data(), 4);
        instance = this;
        static const int source = Renderer::addSource([](const View& view, DrawList& to) {
            for (size_t i = 0; i < list.size() && instance; i++)
                to.add(*instance, static_cast<int>(i), list[i].material->queue(), distance(list[i].centre, view.place));
        });
        (void)source;
    }
    ~Squares() override {
        list.clear();
        instance = nullptr;
    }
    void draw(const View& view, int part) override {
        const Square& own = list[static_cast<size_t>(part)];
        Graphics::draw(view, shape, *own.material, Matrix::placed(own.centre, {}, Vector3::one() * own.half));
    }
};

TEST_F(Pictures, SolidAndTransparentThings) {
    const char* text = R"(
        uniform vec4 _Color = vec4(1);
        uniform sampler2D _MainTex;
        PASS vec2 place;
        #ifdef VERTEX
        IN vec3 position; IN vec2 uv;
        void main() { place = uv; gl_Position = viewProjection * world * vec4(position, 1.0); }
        #else
        void main() { color = texture(_MainTex, place) * vec4(_Color.rgb * _Color.a, _Color.a); }
        #endif
    )";
    Shader solid("solid", std::string("#pragma cull none\n") + text),
        glass("glass", std::string("#pragma cull none\n#pragma blend mix\n") + text);
    Image halves(2, 2, {1, 0, 0, 1});
    halves.paste(Image(2, 1, {0, 0, 1, 1}), 0, 0); // blue above red
    Texture texture("halves", halves);
    texture.setSampling({.smooth = false});
    Material far("far", solid), near("near", glass), between("between", glass);
    far.setMainTexture(&texture);
    near.setColor({0, 1, 0, 0.5f});
    between.setColor({1, 1, 1, 0.5f});

    Squares squares;
    squares.list = {{{0, 0, 5}, 1, &near}, {{0, 0, 9}, 1, &between}, {{0, 0, 10}, 4, &far}};
    Camera& camera = World::make("Camera").add<Camera>();
    camera.fieldOfView = 90;
    camera.background = {0.2f, 0.4f, 0.6f, 1};
    Image image = shown();
    expectColor(image, 3, 90, {0.2f, 0.4f, 0.6f, 1});
    expectColor(image, 160, 90 + 25, {0, 0, 1, 1});
    expectColor(image, 160, 90 - 25, {1, 0, 0, 1});
    expectColor(image, 160, 90 + 14, {0, 0.5f, 0.5f, 1}); // green glass over blue
    expectColor(image, 160, 90 + 5, {0.25f, 0.75f, 0.5f, 1}); // green glass over white glass over blue
    EXPECT_EQ(Graphics::figures().drawCalls, 3);
}

// Draws each texture in two sizes, larger and smaller than its image. At the end, a texture that was decoded ahead gets
// another image, which must be shown.
TEST_F(Pictures, LookTheSameWhenTheyWereDecodedAhead) {
    Image image(64, 32, {1, 0, 0, 1});
    image.paste(Image(40, 8, {0, 1, 0, 0.5f}), 3, 5);
    Camera& camera = World::make("Camera").add<Camera>();
    camera.fieldOfView = 90;
    auto drawn = [&](Texture& texture) {
        const auto look = loadAsset<Material>("plain")->copy();
        look->setMainTexture(&texture);
        Squares squares;
        squares.list = {{{0, 0, 12}, 1, look.get()}, {{-4, 0, 5}, 2, look.get()}};
        return shown();
    };
    Texture usual("usual", image.png()), early("early", image.png()), damaged("damaged", image.png().substr(0, 60));
    Texture large("large", image.scaled(2048, 1024).png()), sliced("sliced", large.image().png());
    for (Texture* texture : {&early, &damaged}) EXPECT_TRUE(soon([&] { return texture->decodeAhead(); }));
    EXPECT_TRUE(soon([&] { return sliced.decodeAhead(); }));
    EXPECT_FALSE(warmUp(sliced)); // a large picture is uploaded in several calls
    while (!warmUp(sliced)) continue;
    const Image seen = drawn(early);
    auto difference = [](const Image& a, const Image& b) {
        int largest = 0;
        for (size_t i = 0; i < a.pixels.size(); i++) largest = std::max(largest, std::abs(a.pixels[i] - b.pixels[i]));
        return largest;
    };
    EXPECT_LE(difference(seen, drawn(usual)), 3);
    EXPECT_LE(difference(drawn(sliced), drawn(large)), 3);
    EXPECT_EQ(drawn(damaged).pixels, drawn(Texture::placeholder()).pixels);
    early.decodeAhead();
    early.setImage(Image(64, 32, {0, 0, 1, 1}));
    EXPECT_NE(drawn(early).pixels, seen.pixels);
}

TEST_F(Pictures, PhotosLeaveWhenNobodySeesThemAndComeBack) {
    // Each photo takes 21 MiB. If all photos take more than 64 MiB, those that nobody sees leave the GPU.
    const std::string file = Image(2048, 2048, {0, 0, 1, 1}).jpeg();
    Camera& camera = World::make("Camera").add<Camera>();
    camera.fieldOfView = 90;
    std::vector<std::unique_ptr<Texture>> photos;
    photos.push_back(std::make_unique<Texture>("0", 2048, 2048, [] { return Image(2048, 2048, {0, 0, 1, 1}); }));
    for (int i = 1; i < 5; i++) photos.push_back(std::make_unique<Texture>(std::to_string(i), file));
    const auto drawn = [&](Texture& photo) {
        const auto look = loadAsset<Material>("plain")->copy();
        look->setMainTexture(&photo);
        Squares squares;
        squares.list = {{{0, 0, 5}, 1, look.get()}};
        return shown();
    };
    for (auto& photo : photos) drawn(*photo);
    for (int i = 0; i < 12; i++) {
        photos[1]->keep();
        World::frame(1);
    }
    for (size_t i = 0; i < photos.size(); i++) // decodeAhead() returns true if the photo is still on the GPU
        EXPECT_EQ(photos[i]->decodeAhead(), i == 1 || i >= 3) << i;
    expectColor(drawn(*photos[0]), 160, 90, {0, 0, 1, 1});
}

TEST_F(Pictures, FaderCoversAllCameras) {
    Object& object = World::make("Camera");
    object.add<Camera>().background = {1, 1, 1, 1};
    Fader& fader = object.add<Fader>();
    expectColor(shown(), 10, 10, {0, 0, 0, 1});
    EXPECT_FLOAT_EQ(fader.show(10), 0.1f);
    World::run(3);
    expectColor(shown(), 10, 10, {0.67f, 0.67f, 0.67f, 1});
    World::run(3);
    EXPECT_EQ(fader.alpha, 0);
    fader.hide(10);
    EXPECT_EQ(fader.show(10), 0); // cancels hide() before anything has changed, so it takes 0 seconds
    World::run(3);
    expectColor(shown(), 10, 10, {1, 1, 1, 1});
}

TEST_F(Pictures, CameraDrawsIntoTextureAlsoInANewContext) {
    RenderTexture mirror("mirror", 64, 64);
    Camera& camera = World::make("Camera").add<Camera>();
    camera.target = mirror;
    camera.background = {0, 1, 0, 1};
    shown();
    expectColor(mirror.read(), 5, 5, {0, 1, 0, 1});
    Graphics::stop();
    World::frame(0.1);
    expectColor(mirror.read(), 5, 5, {0, 0, 0, 0});
    SetUp();
    shown();
    expectColor(mirror.read(), 5, 5, {0, 1, 0, 1});
}

TEST_F(Pictures, BrokenShadersAndPicturesAreLoggedOnce) {
    LogCapture log;
    log::setConsole(false);
    Shader broken("broken", "void main() { nonsense }");
    Shader plain("plain",
                 "uniform sampler2D _MainTex;\n#ifdef VERTEX\nIN vec3 position;\nvoid main() { gl_Position = "
                 "vec4(position, 1.0); }\n"
                 "#else\nvoid main() { color = texture(_MainTex, vec2(0.1)); }\n#endif\n");
    std::string cut = Image(20, 10, {1, 0, 0, 1}).png().substr(0, 60);
    Texture torn("torn", cut);
    EXPECT_EQ(torn.width(), 20);
    Material one("one", broken), two("two", plain);
    two.setMainTexture(&torn);
    Squares squares;
    squares.list = {{{0, 0, 5}, 1, &one}, {{0, 0, 6}, 1, &two}};
    World::make("Camera").add<Camera>();
    shown();
    shown();
    log::setConsole(true);
    EXPECT_EQ(log.count(LogKind::Error), 2);
    EXPECT_TRUE(log.contains("broken") && log.contains("torn"));
}

TEST_F(Pictures, PictureOfAWindowThatIsDrawnIntoDirectly) {
    if (openHiddenWindow(320, 180) != Graphics::Mode::Window) {
        Graphics::stop();
        GTEST_SKIP() << "this SDL has no offscreen windows";
    }
    World::make("Camera").add<Camera>().background = {0.2f, 0.6f, 1, 1};
    for (int i = 0; i < 2; i++) expectColor(shown(), 10, 10, {0.2f, 0.6f, 1, 1});
    Graphics::stop();
}

// Without a display, no invisible window may open: the game would run on in it, and nobody could see or close it.
TEST_F(Pictures, NoWindowOpensWithoutADisplay) {
    if (std::filesystem::exists("/dev/dri")) GTEST_SKIP() << "a window could open on the card itself";
    EXPECT_EQ(Graphics::start({.width = 320, .height = 180}), Graphics::Mode::Offscreen);
    Graphics::stop();
}

TEST_F(Pictures, UnknownPragmasAreReportedWithTheirLine) {
    LogCapture log;
    log::setConsole(false);
    Shader odd("odd", "#pragma cull none\n#pragma blend alpha\n#pragma use nothing\n");
    log::setConsole(true);
    EXPECT_TRUE(log.contains("\"odd\", line 2: \"alpha\" is not one of none, mix, add, multiply"));
    EXPECT_TRUE(log.contains("line 3"));
    EXPECT_EQ(odd.state().cull, DrawState::Cull::None);
}

TEST_F(Pictures, ShadersNeedNoOrderOfPragmasAndNoInitialValues) {
    const Shader shader("glass",
                        "#pragma queue 2610\n#pragma blend mix\nuniform float _Glow; // 0 = dark, 7 = light\n");
    EXPECT_FALSE(shader.state().depthWrite) << "otherwise the glass hides what is drawn behind it later";
    EXPECT_EQ(shader.state().queue, 2610);
    EXPECT_EQ(shader.property("_Glow")->initial.x, 0); // the "=" in the shader's comment sets no value
}

TEST_F(Pictures, CoveredCamerasDrawNothing) {
    Graphics::stop(); // otherwise the picture of the last test would stay
    SetUp();
    Camera& world = World::make("World").add<Camera>();
    world.background = {1, 0, 0, 1};
    world.cover(); // as if two menus filled the screen
    world.cover();
    world.uncover();
    expectColor(shown(), 10, 10, {0, 0, 0, 1});
    EXPECT_NEAR(world.worldToScreen({0, 0, 10}).x, 160, 0.01f);
    world.uncover();
    expectColor(shown(), 10, 10, {1, 0, 0, 1});
}

// Refers to templates, as components of the game do.
struct Launcher : Component {
    static inline int created = 0;
    std::vector<Ref<Object>> effects;
    void onCreated() override { created++; }
};
REGISTER(Launcher, Component) { FIELDS(effects); }

TEST_F(Pictures, WarmUpUploadsWithoutRunningHooks) {
    Texture torn("torn", Image(20, 10, {1, 0, 0, 1}).png().substr(0, 60));
    std::unique_ptr<Material> dust = loadAsset<Material>("dust")->copy();
    dust->setMainTexture(&torn);
    Object& effect = World::makeTemplate("Effect");
    effect.add<ParticleSystem>().materials = {*dust};
    Object& hero = World::makeTemplate("Hero");
    hero.add<Launcher>().effects = {nullptr, effect};
    LogCapture log;
    log::setConsole(false);
    warmUp(hero);
    log::setConsole(true);
    EXPECT_TRUE(log.contains("torn")); // warmUp() has tried to decode the damaged picture
    EXPECT_EQ(Launcher::created, 0);
    EXPECT_EQ(findObject("Effect"), nullptr);
}

} // namespace
