#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class WorldText;
} // namespace engine

namespace game {

class PlayerController;

// Writes the boss's name on the banner that announces him.
class BossNameScript : public Component {
public:
    Ref<WorldText> Name;
    Ref<Label> label;
    std::vector<Ref<Object>> Stars;
    Ref<PlayerController> boss;

    void onStarted() override;
};

} // namespace game
