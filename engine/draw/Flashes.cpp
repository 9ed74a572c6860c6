#include "engine/draw/Flashes.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace engine {

static std::vector<double> recent; // real times at which the flashes of the last second began
[[maybe_unused]] static const bool forgets = (World::addReset([] { recent.clear(); }), true);

static void forgetOld() {
    // While the game is paused, flashes do not get older. Otherwise share() would grow, and lights in the paused
    // picture would get brighter.
    static uint32_t lastPausedFrame = 0;
    const bool isPaused = frameTime() == 0 && std::exchange(lastPausedFrame, frameNumber()) != frameNumber();
    for (double& begun : recent) begun += isPaused ? realFrameTime() : 0;
    std::erase_if(recent, [now = realTime()](double begun) { return begun <= now - 1; });
}

void Flashes::begin() {
    constexpr double together = 0.07; // flashes that begin at most this many seconds apart count as one
    forgetOld();
    if (recent.empty() || realTime() - recent.back() > together) recent.push_back(realTime());
}

float Flashes::share() {
    forgetOld();
    return 1 / std::max(1.0f, static_cast<float>(recent.size()));
}

} // namespace engine
