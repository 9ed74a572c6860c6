#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// Numbers the rounds on the board that explains them.
class ComboAttendanceInfoScript : public Component {
public:
    std::vector<Ref<Label>> SlotsCountLabel; // in their order

    void onStarted() override;
};

} // namespace game
