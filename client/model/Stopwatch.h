#pragma once

#include <string>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"

namespace game {

// Logs how long each phase of something takes: "[WorldMapScript] Milliseconds: player 12, place 40, in all 52".
class Stopwatch {
public:
    explicit Stopwatch(std::string name) : name(std::move(name)) {}
    ~Stopwatch() {
        engine::log::info("[{0}] Milliseconds:{1} in all {2}", name, text, engine::roundToInt((last - first) * 1000));
    }
    Stopwatch(const Stopwatch&) = delete;
    Stopwatch& operator=(const Stopwatch&) = delete;

    void lap(const char* phase) {
        const double now = engine::realTime();
        text += engine::format(" {0} {1},", phase, engine::roundToInt((now - last) * 1000));
        last = now;
    }

private:
    const std::string name;
    const double first = engine::realTime();
    double last = first;
    std::string text;
};

} // namespace game
