#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// Places labels side by side or above each other.
class CSUI_RepositionLabels : public Component {
public:
    MEMBER_ENUM(Direction, Direction_Hor, Direction_Ver)

    std::vector<Ref<Label>> labels;
    float padding = 10;
    // Direction_Ver stacks the labels upwards, but oddly spaces them by their widths, not by their heights.
    Direction dir = Direction::Direction_Hor;

    void RepositionNow();
    void onStarted() override { RepositionNow(); }
};

} // namespace game
