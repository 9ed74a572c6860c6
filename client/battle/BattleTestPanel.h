#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// The button with which developers let the camera follow the tested unit. A battle with a test panel shows it.
class BattleTestPanel : public Component {
public:
    Ref<Label> caption;
    void OnCamera();
    void onFrame() override;
};

} // namespace game
