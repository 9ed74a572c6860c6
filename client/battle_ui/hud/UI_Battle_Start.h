#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The banner at the start of a battle: its parts appear one after another, the first one flies away to the right, and
// in the end the banner removes itself.
class UI_Battle_Start : public Component {
public:
    std::vector<Ref<Object>> subs;
    std::vector<float> startTimes; // seconds until each of the subs appears
    float allDeleteTime = 6.5f;

    void onStarted() override;
    void onFrame() override;

private:
    double myTime = 0; // game time at which the banner appeared
};

} // namespace game
