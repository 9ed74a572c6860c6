#pragma once

#include "engine/core/Template.h"
#include "tests/engine/widgets/Stage.h"

// A screen whose things are written as in templates.
struct FromTemplate : Stage {
    engine::Object& build(const std::string& text) {
        engine::Object& source = *engine::readObjects(text, "Test")[0];
        engine::Object& built = clone(source, *root);
        source.destroyNow();
        return built;
    }
    static void run(double seconds) {
        for (int i = 0; i < seconds * 100 - 0.5; i++) frame(0.01);
    }
};
