#pragma once

#include <chrono>
#include <thread>

#include "engine/core/World.h"

// Waits until something is true that other threads or programs bring about. False if it is not after a minute.
template <class F>
bool soon(F&& isTrue) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while (!isTrue()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

// The same while frames pass.
template <class F>
bool soonInGame(F&& isTrue) {
    return soon([&] {
        if (isTrue()) return true;
        engine::World::frame(0.001);
        return false;
    });
}
