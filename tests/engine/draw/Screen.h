#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>

#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Graphics.h"

// Base of tests that draw pictures. Set the environment variable PICTURES to a folder to have them written there.
struct Screen : testing::Test {
    void SetUp() override {
        using namespace engine;
        if (Graphics::mode() == Graphics::Mode::None)
            ASSERT_EQ(Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 320, .height = 180}),
                      Graphics::Mode::Offscreen);
    }
    void TearDown() override { engine::World::reset(); }
    static void TearDownTestSuite() {
        engine::Graphics::stop();
        engine::World::reset(); // once graphics have stopped, this also resets the size of the screen
    }

    static engine::Image shown() {
        engine::World::frame(1.0 / 60);
        engine::Image image = engine::Graphics::picture();
        if (const char* folder = std::getenv("PICTURES"))
            image.write(std::string(folder) + "/" + testing::UnitTest::GetInstance()->current_test_info()->name() +
                        ".png");
        return image;
    }
};

// Opens a window that nobody sees. The first start, without a window, keeps the graphics driver loaded. Otherwise the
// memory that the driver still holds at the end would be reported as a leak.
inline engine::Graphics::Mode openHiddenWindow(int width, int height) {
    using engine::Graphics;
    Graphics::start({.mode = Graphics::Mode::Offscreen});
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    const Graphics::Mode mode = Graphics::start({.width = width, .height = height, .samples = 0});
    unsetenv("SDL_VIDEODRIVER");
    return mode;
}

inline void expectColor(const engine::Image& image, int x, int y, engine::Color wanted,
                        float tolerance = 0.03f) { // y counts from below
    engine::Color seen = image.color(x, image.height - 1 - y);
    EXPECT_TRUE(std::abs(seen.r - wanted.r) < tolerance && std::abs(seen.g - wanted.g) < tolerance &&
                std::abs(seen.b - wanted.b) < tolerance)
        << "at " << x << ", " << y << ": " << seen.r << " " << seen.g << " " << seen.b;
}

struct Painted : engine::Component, engine::CanvasItem {
    std::function<void(engine::Brush&)> how;
    int painted = 0;
    void paint(engine::Brush& brush) override {
        painted++;
        if (how) how(brush);
    }
    void onDisabled() override { leave(); }
};

struct TestPanel : engine::Component {
    engine::Canvas canvas;
    void onEnabled() override { canvas.show(object()); }
    void onDisabled() override { canvas.hide(); }
    Painted& add(engine::Vector2 at, std::function<void(engine::Brush&)> how) {
        engine::Object& object = this->object().addChild("Item");
        object.transform().setLocalPosition({at.x, at.y, 0});
        Painted& item = object.add<Painted>();
        item.how = std::move(how);
        item.join(canvas, object);
        return item;
    }
};

// A flat screen where one unit is one pixel and 0, 0 is the centre.
struct FlatScreen : Screen {
    engine::Object* root = nullptr;
    void SetUp() override {
        Screen::SetUp();
        if (HasFatalFailure()) return;
        root = &engine::World::make("Root");
        root->transform().setLocalScale(engine::Vector3::one() *
                                        (2.0f / static_cast<float>(engine::Graphics::height())));
        auto& camera = root->addChild("Camera").add<engine::Camera>();
        camera.orthographic = true;
        camera.nearPlane = -10;
        camera.background = {0.2f, 0.2f, 0.2f, 1};
    }
    TestPanel& panel() { return root->addChild("Panel").add<TestPanel>(); }
};
