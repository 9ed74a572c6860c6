#pragma once

#include "engine/base/Random.h"
#include "engine/base/Vector.h"

namespace game {

// Returns a random vector whose x lies between -most.x and most.x; y and z likewise.
inline engine::Vector3 jitter(engine::Random& random, engine::Vector3 most) {
    auto within = [&](float limit) { return random.range(-limit, limit); };
    const float x = within(most.x), y = within(most.y);
    return {x, y, within(most.z)};
}

} // namespace game
