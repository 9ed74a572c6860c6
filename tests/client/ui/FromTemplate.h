#pragma once

#include "engine/core/Template.h"
#include "tests/engine/widgets/Stage.h"

// Fixture that builds objects from template texts, on a screen or in the world.
struct FromTemplate : Stage {
    engine::Object& build(const std::string& text) { return clone(*read(text), *root); }
    static engine::Object& buildInWorld(const std::string& text) { return clone(*read(text)); }
    static void run(double seconds) {
        for (int i = 0; i < seconds * 100 - 0.5; i++) frame(0.01);
    }

private:
    static engine::Object* read(const std::string& text) { return engine::readObjects(text, "Test")[0]; }
};
