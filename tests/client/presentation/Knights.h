/*
 * Keeps the content folder registered while a test runs, and turns plain objects into animated
 * knights whose current animation state can be read by name.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "client/Game.h"
#include "engine/core/World.h"
#include "engine/draw/Figure.h"
#include "engine/motion/Animator.h"
#include "engine/store/Content.h"

namespace game {

// Fixture for components that control figures: makes knights with animations.
struct Knights : testing::Test {
    const std::shared_ptr<ContentFolder> folder = std::make_shared<ContentFolder>("content");

    Knights() { content::add(folder); }
    ~Knights() override {
        // Objects go first, while the content they were loaded from is still registered.
        World::reset();
        content::remove(folder);
    }
    static Object& dress(Object& figure) {
        figure.add<Animator>().controller = loadAsset<Controller>("Hero");
        Figure& look = figure.add<Figure>();
        look.model = loadAsset<Model>("Knight");
        // Called by hand, since the model was not yet set when the component was added.
        look.onCreated();
        return figure;
    }
    static std::string stateOf(const Object& figure) {
        return std::string(figure.component<Animator>()->state().text());
    }
};

} // namespace game
