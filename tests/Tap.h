#pragma once

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/widgets/Area.h"
#include "engine/widgets/ReadingTime.h"
#include "engine/widgets/Touches.h"

// Waits as a player does until the object takes touches: after it has just appeared, it ignores them for a moment.
inline void readAbove(const engine::Object& object) {
    using namespace engine;
    const auto isUnseen = [](const Object& there) {
        const Area* area = there.below<Area>();
        return area && Touches::isUnseen(Touches::screenRect(*area).centre());
    };
    for (Ref<const Object> there = object; there && (!ReadingTime::isOverFor(*there) || isUnseen(*there));)
        World::frame(1.0 / 60);
}

// Taps in the middle of an object's widget, as a player does, and runs the frames of the click. Reports a test failure
// if the widget is hidden or lies below another one.
inline void tap(engine::Object& object) {
    using namespace engine;
    World::frame(1.0 / 60); // lays out widgets that have just been shown
    readAbove(object);
    const Area* area = object.below<Area>();
    ASSERT_TRUE(area) << object.path() << " has no visible widget";
    Vector2 point = Touches::screenRect(*area).centre();
    const Object* touched = Touches::at(point);
    EXPECT_TRUE(touched && touched->isBelow(object))
        << "a tap on " << object.path() << " reaches " << (touched ? touched->path() : "nothing");
    Input::tap(point);
    World::run(3);
}

inline void pressBackKey() {
    for (const bool down : {true, false}) {
        engine::Input::feedKey(engine::Key::Back, down);
        engine::World::run(2);
    }
}
