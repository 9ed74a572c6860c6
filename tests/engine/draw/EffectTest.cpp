#include <algorithm>
#include <cmath>

#include "engine/draw/Lamp.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SceneLight.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/store/Content.h"
#include "tests/engine/draw/Screen.h"

using namespace engine;

namespace {

struct Particles : testing::Test {
    Object& object = World::make("Effect");
    ParticleSystem& system = object.add<ParticleSystem>();
    ~Particles() override { World::reset(); }
};

TEST_F(Particles, PlayUntilTheLastParticleIsGone) {
    EXPECT_TRUE(system.isPlaying()); // true even before the first particle appears
    system.startDelay = 0.5f;
    system.duration = 1;
    system.loops = false;
    system.startLifetime = 0.4f;
    World::frame(0.4);
    EXPECT_TRUE(system.isPlaying() && system.count() == 0);
    World::run(5, 0.1);
    EXPECT_EQ(system.count(), 4); // 10 new particles per second live for 0.4 s each
    World::run(8, 0.1);
    EXPECT_TRUE(system.isPlaying() && system.count() > 0); // the pass has ended, but particles are left
    World::run(3, 0.1);
    EXPECT_FALSE(system.isPlaying());

    system.startDelay = 0;
    system.loops = true;
    system.play();
    World::run(25, 0.1);
    system.loops = false; // the system ends with its current pass
    World::run(4, 0.1);
    EXPECT_GT(system.count(), 2);
    World::run(6, 0.1);
    EXPECT_FALSE(system.isPlaying());

    system.loops = true;
    system.play();
    World::run(3, 0.1);
    system.stop();
    EXPECT_TRUE(system.isPlaying());
    World::run(5, 0.1);
    EXPECT_FALSE(system.isPlaying());
    object.hide();
    object.show();
    EXPECT_TRUE(system.isPlaying());
}

TEST_F(Particles, BurstsComeOncePerRoundInLongFrames) {
    system.rate = 0;
    system.duration = 1;
    system.startLifetime = 100;
    system.bursts = {{0, 3}, {0.5f, 2}};
    World::frame(0.1);
    EXPECT_EQ(system.count(), 3);
    World::frame(0.4);
    EXPECT_EQ(system.count(), 3);
    World::frame(2);
    EXPECT_EQ(system.count(), 13);
    ParticleSystem& below = object.addChild("Below").add<ParticleSystem>();
    system.advance(1); // also advances the systems of its children
    EXPECT_EQ(system.count(), 18);
    EXPECT_GT(below.count(), 5);
}

TEST_F(Particles, FollowGravityAndStayInTheWorld) {
    system.rate = 0;
    system.bursts = {{0, 1}};
    system.spread = 0;
    system.radius = 0;
    system.startSpeed = 3;
    system.startSize = 0;
    system.stretch = 0;
    World::frame(0.5);
    EXPECT_NEAR(system.bounds().centre().z, 1.5f, 1e-4f);
    object.transform().setPosition({5, 0, 0});
    EXPECT_NEAR(system.bounds().centre().x, 0, 1e-4f);
    system.inWorld = false;
    EXPECT_NEAR(system.bounds().centre().x, 5, 1e-4f);
    system.gravity = 1;
    World::frame(0.25);
    EXPECT_LT(system.bounds().centre().y, -0.3f);
}

struct Effects : Screen {
    template <class T>
    T& make(const char* material, Vector3 at) {
        T& renderer = World::make("Effect").add<T>();
        renderer.transform().setPosition(at);
        renderer.materials = {loadAsset<Material>(material)};
        return renderer;
    }
};

TEST_F(Effects, DrawParticlesTrailsLinesAndTexts) {
    Camera& camera = World::make("Camera").add<Camera>();
    camera.fieldOfView = 45;
    camera.background = {0.16f, 0.14f, 0.22f, 1};
    camera.transform().setPosition({0, 1.2f, -5});

    auto& fire = make<ParticleSystem>("spark", {-2.2f, 0.2f, 0});
    fire.transform().setRotation(Quaternion::euler(-90, 0, 0));
    fire.rate = 60;
    fire.startSize = 0.7f;
    fire.startSpeed = 1.5f;
    fire.spread = 12;
    fire.variety = 0.5f;
    fire.sizeOverLife = {.keys = {{0, 0.5f}, {0.2f, 1}, {1, 0}}};
    fire.colorOverLife = {{{0, {1, 0.8f, 0.45f, 1}}, {0.4f, {0.95f, 0.38f, 0.12f, 1}}, {1, {0.4f, 0.06f, 0.25f, 0}}}};
    auto& sparks = make<ParticleSystem>("spark", {-0.6f, 1.2f, 0});
    sparks.rate = 0;
    sparks.bursts = {{0, 50}};
    sparks.emitter = Emitter::Ball;
    sparks.facing = Facing::Motion;
    sparks.startSpeed = 3;
    sparks.startSize = 0.07f;
    sparks.variety = 0.6f;
    sparks.startLifetime = 2;
    sparks.drag = 2;
    sparks.startColor = {0.6f, 0.9f, 1, 1};

    auto& trail = make<TrailRenderer>("glow", {1, 0.3f, 0});
    trail.duration = 1;
    trail.color = {{{0, {1, 1, 0.75f, 1}}, {0.3f, {1, 0.7f, 0.25f, 1}}, {1, {0.75f, 0.2f, 0.2f, 0}}}};
    auto& line = make<LineRenderer>("plain", {});
    for (int i = 0; i <= 20; i++)
        line.points.push_back({0.8f + static_cast<float>(i) * 0.09f, 2.3f + 0.2f * std::sin(static_cast<float>(i)), 0});
    line.startColor = {0.4f, 1, 0.6f, 1};
    line.endColor = {0.4f, 0.6f, 1, 0.2f};
    auto& sign = World::make("Sign").add<WorldText>();
    sign.text = "Leader";
    sign.effect = TextEffect::Outline;
    sign.color = {1, 0.85f, 0.4f, 1};
    sign.transform().setPosition({1.7f, 0.1f, 0});
    for (int i = 0; i < 40; i++) {
        float angle = static_cast<float>(i) * 0.1f;
        trail.transform().setPosition({1.7f - std::cos(angle) * 0.7f, 1.2f + std::sin(angle) * 0.7f, 0});
        World::frame(1.0 / 60);
    }
    Image image = shown();
    auto light = [&](int x, int y) {
        Color c = image.color(x, y);
        return c.r + c.g + c.b;
    };
    // Particles fly differently when other tests have run before, so no single pixel of the fire is always bright.
    float brightest = 0;
    for (int x = 50; x < 80; x++)
        for (int y = 90; y < 120; y++) brightest = std::max(brightest, light(x, y));
    EXPECT_GT(brightest, 1.5f);
    EXPECT_LT(light(160, 20), 0.6f);
}

TEST_F(Effects, TrailsFollowSlowObjectsUntilTheyRest) {
    auto& trail = make<TrailRenderer>("glow", {});
    trail.startWidth = 0;
    const auto length = [&] { return trail.bounds().size().x; };
    for (int i = 0; i < 60; i++) {
        trail.transform().setPosition({static_cast<float>(i) * 0.01f, 0, 0});
        World::frame(1.0 / 60);
    }
    EXPECT_NEAR(length(), 0.3f, 0.06f); // 0.6 metres per second, for half a second
    World::run(60);
    EXPECT_EQ(length(), 0);
}

TEST_F(Effects, SignsAreReadFromTheirFront) {
    Camera& camera = World::make("Camera").add<Camera>();
    Object& board = World::make("Sign");
    board.hide();
    auto& sign = board.add<WorldText>();
    sign.text = "HHH";
    sign.size = 2;
    sign.isOneSided = true;
    board.show();
    for (const bool isBehind : {false, true}) {
        camera.transform().setPosition({0, 0, isBehind ? 4.0f : -4.0f});
        camera.transform().lookAt({});
        const Image image = shown();
        bool isSeen = false;
        for (int x = 0; x < image.width; x++) isSeen |= image.color(x, image.height / 2).r > 0.9f;
        EXPECT_NE(isSeen, isBehind);
    }
}

// Dusk with fog, a lamp and a mark on the ground; balls that are petrified, frozen, half dissolved and normal.
TEST_F(Effects, DrawSceneLightFogAndLamps) {
    Camera& camera = World::make("Camera").add<Camera>();
    camera.fieldOfView = 36;
    camera.background = {0.6f, 0.5f, 0.62f, 1};
    camera.transform().setPosition({0, 2.4f, -6});
    camera.transform().lookAt({0, 0.7f, 0});
    auto shape = [&](const char* mesh, const char* material, Vector3 at, Vector3 scale, Color color) -> MeshRenderer& {
        auto& renderer = make<MeshRenderer>(material, at);
        renderer.mesh = loadAsset<Mesh>(mesh);
        renderer.transform().setLocalScale(scale);
        renderer.ownMaterial()->setColor(color);
        return renderer;
    };
    shape("disc", "lit", {}, {80, 1, 80}, {0.75f, 0.66f, 0.55f, 1});
    const Color skin{0.8f, 0.45f, 0.35f, 1};
    shape("ball", "petrified", {-1.5f, 0.5f, 0}, {1, 1, 1}, skin);
    shape("ball", "frozen", {-0.5f, 0.5f, 0}, {1, 1, 1}, skin);
    shape("ball", "dissolve", {0.5f, 0.5f, 0}, {1, 1, 1}, skin).ownMaterial()->set("_Value", 0.4f);
    shape("ball", "lit", {1.5f, 0.5f, 0}, {1, 1, 1}, skin);
    for (float x : {-3.0f, 3.0f}) shape("tube", "lit", {x, 1.5f, 6}, {0.7f, 3, 0.7f}, {0.7f, 0.65f, 0.7f, 1});
    auto& mark = make<MeshRenderer>("glow", {0.9f, 0.01f, -1.3f});
    mark.mesh = loadAsset<Mesh>("disc");
    mark.ownMaterial()->setColor({0.5f, 0.1f, 0.05f, 1});

    Image day = shown();
    SceneLight& light = World::make("Light").add<SceneLight>();
    LightSettings dusk;
    dusk.sun = {0.6f, 0.36f, 0.2f, 1};
    dusk.sky = {0.34f, 0.33f, 0.46f, 1};
    dusk.ground = {0.3f, 0.25f, 0.32f, 1};
    dusk.fog = {0.6f, 0.5f, 0.62f, 1};
    dusk.glow = {1, 0.72f, 0.44f, 1};
    dusk.fogFrom = 7;
    dusk.fogTo = 26;
    dusk.mostFog = 0.9f;
    static_cast<LightSettings&>(light) = mix(light, dusk, 1);
    Lamp& lamp = World::make("Lamp").add<Lamp>();
    lamp.transform().setPosition({-2.3f, 1, -0.6f});
    lamp.reach = 2.5f;
    Image image = shown();
    EXPECT_LT(image.color(250, 130).b, day.color(250, 130).b - 0.15f); // the ground is darker than by day
    EXPECT_GT(image.color(78, 92).r, day.color(78, 92).r); // the ground near the lamp is brighter than by day
    EXPECT_NEAR(image.color(160, 42).b, image.color(160, 30).b, 0.12f); // distant ground fades into the fog
    light.shadows = 0.7f;
    Image shaded = shown();
    EXPECT_LT(shaded.color(100, 122).r, image.color(100, 122).r - 0.1f); // in the shadow of a ball
    EXPECT_NEAR(shaded.color(20, 150).r, image.color(20, 150).r, 0.02f); // the ground casts no shadow on itself
    lamp.flash = 0.1f;
    World::run(8);
    EXPECT_LT(shown().color(78, 92).r, image.color(78, 92).r - 0.1f);
}

// More than three flashes in a second can cause seizures. A flash is a change of luminance by a tenth and back, so the
// ground may change at most six times in a second.
TEST_F(Effects, LampsDoNotFlickerTogether) {
    Camera& camera = World::make("Camera").add<Camera>();
    camera.transform().setPosition({0, 5, 0});
    camera.transform().setRotation(Quaternion::euler(90, 0, 0));
    auto& ground = make<MeshRenderer>("lit", {});
    ground.mesh = loadAsset<Mesh>("disc");
    ground.transform().setLocalScale({40, 1, 40});
    ground.ownMaterial()->setColor({0.35f, 0.35f, 0.35f, 1});

    // The number of lamps that flash together, and the frames from one flash to the next.
    for (const auto [lamps, every] : {std::pair{1, 7}, {1, 12}, {5, 12}}) {
        World::run(90);
        std::vector<int> changes;
        float high = 1, low = 1;
        for (int frame = 0; frame < 100; frame++) {
            for (int i = 0; i < lamps && frame % every == 1; i++) {
                Object& object = World::make("Lamp");
                object.hide();
                object.transform().setPosition({0.3f * static_cast<float>(i), 0.9f, 0});
                Lamp& lamp = object.add<Lamp>();
                lamp.intensity = 2.2f;
                lamp.reach = 3;
                lamp.flash = 0.2f;
                object.show();
                object.destroyAfter(0.3f);
            }
            const Color seen = shown().color(160, 90);
            const float light = std::pow(0.21f * seen.r + 0.72f * seen.g + 0.07f * seen.b, 2.2f);
            const bool rises = changes.size() % 2 == 0;
            high = std::max(high, light), low = std::min(low, light);
            if (rises ? light < low + 0.1f : light > high - 0.1f) continue;
            changes.push_back(frame);
            high = low = light;
            if (changes.size() > 6) EXPECT_GT(frame - changes[changes.size() - 7], 60) << lamps << " every " << every;
        }
        EXPECT_GE(changes.size(), 2u) << "blows must be felt: " << lamps << " every " << every;
    }
    setTimeScale(0); // during a pause the picture must not change at all
    World::run(2);
    const Color before = shown().color(160, 90);
    World::run(90);
    EXPECT_EQ(shown().color(160, 90), before);
    setTimeScale(1);
}

// Only twelve lamps can shine. Flashes of a fight are nearer to the camera than torches, but must not replace them.
TEST_F(Effects, FlashesPutOutNoLamp) {
    Camera& camera = World::make("Camera").add<Camera>();
    camera.transform().setPosition({0, 0, -6});
    for (const float x : {-2.0f, 2.0f}) {
        auto& ball = make<MeshRenderer>("lit", {x, 0, 0});
        ball.mesh = loadAsset<Mesh>("ball");
        ball.ownMaterial()->setColor({0.35f, 0.35f, 0.35f, 1});
    }
    const auto add = [](Vector3 place, float flash) {
        Lamp& lamp = World::make("Lamp").add<Lamp>();
        lamp.transform().setPosition(place);
        lamp.reach = 2;
        lamp.intensity = 0.3f;
        lamp.flash = flash;
    };
    const auto left = [](const Image& image) { return image.color(160 - 52, 90).r; };
    const auto right = [](const Image& image) { return image.color(160 + 52, 90).r; };
    const Image dark = shown();
    for (int i = 0; i < 9; i++) add({-2, 0, -1}, 0);
    const Image lit = shown();
    ASSERT_GT(left(lit), left(dark) + 0.1f);
    for (int i = 0; i < 9; i++) add({2, 0, -1.5f}, 10);
    const Image fight = shown();
    EXPECT_EQ(left(fight), left(lit));
    EXPECT_GT(right(fight), right(lit) + 0.05f) << "blows must be felt";
}

// In the direction opposite to the sun, rounding errors must not leave black spots in the fog.
TEST_F(Effects, FogHasNoHolesOppositeTheSun) {
    World::make("Camera").add<Camera>().transform().setPosition({0, 0, -5});
    auto& wall = make<MeshRenderer>("lit", {});
    wall.mesh = loadAsset<Mesh>("cube");
    wall.transform().setLocalScale({40, 40, 1});
    SceneLight& light = World::make("Light").add<SceneLight>();
    light.mostFog = 0.5f;
    light.fogFrom = 0;
    for (int i = 0; i < 200; i++) {
        light.towardsSun = {static_cast<float>(i) * 0.00037f - 0.355f, 0.6f, -1};
        const Image image = shown();
        int black = 0;
        for (int x = 0; x < image.width; x++)
            for (int y = 0; y < image.height; y++) black += image.color(x, y).r + image.color(x, y).b < 0.02f;
        ASSERT_EQ(black, 0) << "the sun at " << light.towardsSun.x;
    }
}

} // namespace
