#pragma once

#include <algorithm>

#include "client/Game.h"
#include "engine/draw/Rect.h"

namespace game {

inline float sharedArea(const Rect& a, const Rect& b) {
    const float width = std::min(a.right(), b.right()) - std::max(a.x, b.x);
    const float height = std::min(a.top(), b.top()) - std::max(a.y, b.y);
    return width > 0 && height > 0 ? width * height : 0;
}

} // namespace game
