#pragma once

#include <chrono>
#include <thread>

#include "engine/base/Error.h"
#include "engine/core/Task.h"
#include "engine/core/World.h"
#include "tools/picture/Wish.h"

namespace picture {

void startGame(const Wish& wish); // logs in without a server and enters the lobby
void startGraphics(const Wish& wish);
engine::Task<> enterScene(std::string name);
engine::Task<> joinGuild();

void showTitle(const Wish& wish);

// Starts the game, and opens a screen or enters a scene. `path` is its file in the content.
void showInGame(const Wish& wish, const std::string& path);

bool isShown(std::string_view name);
std::vector<int64_t> ownHeroes(const Wish& wish); // returns the IDs of up to five heroes of wish.party

// Runs the game until `reached` returns true. Throws an Error that names `aim` if this takes more than `seconds` of
// game time.
template <class F>
void runUntil(const std::string& aim, int seconds, F reached) {
    for (int frame = 0; !reached(); frame++) {
        if (frame == seconds * 10) throw engine::Error("the game did not reach " + aim);
        using namespace std::chrono;
        const auto next = steady_clock::now() + 20ms; // each frame takes at least 20 ms, so that loading keeps up
        engine::World::frame(0.1);
        std::this_thread::sleep_until(next);
    }
}
template <class F>
void runUntil(const std::string& aim, F reached) {
    runUntil(aim, 120, reached);
}

} // namespace picture
