#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

struct LinePoint {
    MEMBER_ENUM(LinePointType, None, BattleStage, Event, Boss);
    Vector3 pt; // relative to the path's object
    LinePointType type = LinePointType::None;
};

// The path through a stage on its small map, point by point.
class LineObject : public Component {
public:
    std::vector<LinePoint> lines;
};

} // namespace game
