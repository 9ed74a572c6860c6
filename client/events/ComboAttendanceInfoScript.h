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
    std::vector<Ref<Label>> SlotsCountLabel; // captions: "Round 1", "Round 2" and so on

    void onStarted() override;
};

} // namespace game
