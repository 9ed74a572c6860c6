#pragma once

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"
#include "tests/Tap.h"

// Fixture with a screen of 1280 by 720 without a window; 0, 0 is its middle.
struct Stage : testing::Test {
    engine::Object* root = nullptr;

    void SetUp() override {
        root = &engine::World::make("UI Root");
        root->add<engine::UIRoot>();
        auto& camera = root->addChild("Camera").add<engine::Camera>();
        camera.orthographic = true;
        camera.nearPlane = -10;
        camera.farPlane = 10;
    }
    void TearDown() override { engine::World::reset(); }

    template <class T = engine::Widget>
    static T& add(engine::Object& to, std::string name, engine::Vector2 at = {}, int width = 100, int height = 100) {
        engine::Object& object = to.addChild(std::move(name));
        object.transform().setLocalPosition({at.x, at.y, 0});
        T& widget = object.add<T>();
        widget.width = width;
        widget.height = height;
        return widget;
    }
    template <class T = engine::Widget>
    T& add(std::string name, engine::Vector2 at = {}, int width = 100, int height = 100) {
        return add<T>(*root, std::move(name), at, width, height);
    }

    static void frame(double seconds = 1.0 / 60) { engine::World::frame(seconds); }
    static engine::Vector2 pixel(engine::Vector2 at) { return {at.x + 640, at.y + 360}; }
    static void down(engine::Vector2 at, int finger = 0) {
        engine::Input::feedTouch(finger, engine::TouchPhase::Began, pixel(at)), frame();
    }
    static void move(engine::Vector2 to, int finger = 0) {
        engine::Input::feedTouch(finger, engine::TouchPhase::Moved, pixel(to)), frame();
    }
    static void up(engine::Vector2 at, int finger = 0) {
        engine::Input::feedTouch(finger, engine::TouchPhase::Ended, pixel(at)), frame();
    }
    static void tap(engine::Vector2 at) { down(at), up(at); }
    static void tap(engine::Object& object) { ::tap(object); }
};
