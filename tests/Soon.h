#pragma once

#include <chrono>
#include <thread>

#include "engine/core/World.h"

// Waits until other threads or programs have made the condition true. Returns false after a minute.
template <class F>
bool soon(F&& isTrue) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!isTrue()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

// Like soon(), but frames of the game pass while it waits.
template <class F>
bool soonInGame(F&& isTrue) {
    return soon([&] {
        if (isTrue()) return true;
        engine::World::frame(0.001);
        return false;
    });
}
