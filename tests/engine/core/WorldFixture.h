#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Task.h"
#include "engine/core/World.h"

namespace engine {

// Gives each test an empty world and an empty list of notes. note() adds one, taken() returns and removes all.
class WorldTest : public testing::Test {
protected:
    WorldTest() { notes.clear(); }
    ~WorldTest() override {
        World::reset();
        EXPECT_EQ(Tasks::count(), 0);
    }

    static std::vector<std::string> taken() { return std::exchange(notes, {}); }
    static inline std::vector<std::string> notes;
    LogCapture log;
};

inline void note(std::string what);

struct Notes : WorldTest {
    static void add(std::string what) { notes.push_back(std::move(what)); }
};
inline void note(std::string what) { Notes::add(std::move(what)); }

using Seen = std::vector<std::string>;

} // namespace engine
