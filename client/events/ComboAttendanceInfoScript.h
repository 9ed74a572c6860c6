#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// The board with the gifts of all attendance rounds (see ComboAttendanceScript).
class ComboAttendanceInfoScript : public Component {
public:
    std::vector<Ref<Label>> SlotsCountLabel; // one for each round

    void onStarted() override;
};

} // namespace game
