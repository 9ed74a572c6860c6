// DRAW=60 draws each sixtieth frame of these tests. That is slow, and finds errors that occur only while drawing:
// pictures and meshes that no longer exist, or that other threads still read.
#include <cstdlib>
#include <vector>

#include <gtest/gtest.h>

#include "client/Game.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"

namespace game {
namespace {

struct WithPictures : testing::Environment {
    static inline int drawnEvery = 0, frame = 0;
    static inline std::vector<Ref<Camera>> covered;

    static void uncover() {
        for (auto& camera : covered)
            if (camera) camera->uncover();
        covered.clear();
    }
    static void choose() {
        uncover();
        if (frame++ % drawnEvery == 0) return;
        for (Camera* camera : Camera::all()) {
            camera->cover();
            covered.emplace_back(camera);
        }
    }
    void SetUp() override {
        const char* wanted = std::getenv("DRAW");
        drawnEvery = wanted ? std::atoi(wanted) : 0;
        if (drawnEvery <= 0) return;
        ASSERT_NE(Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 1280, .height = 720, .samples = 0}),
                  Graphics::Mode::None);
        Graphics::setQuality(1);
        World::addTurn(World::Turn::Input, choose);
    }
    void TearDown() override {
        if (drawnEvery <= 0) return;
        drawnEvery = 1;
        uncover();
        Graphics::stop();
    }
};

[[maybe_unused]] const auto* added = testing::AddGlobalTestEnvironment(new WithPictures);

} // namespace
} // namespace game
