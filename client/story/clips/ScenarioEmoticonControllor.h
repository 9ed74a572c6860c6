#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// A sign beside the head of somebody who speaks. It stays for half of its time, then it fades out and is gone.
class ScenarioEmoticonControllor : public Component {
public:
    float Time = 1; // seconds

    void onStarted() override;

private:
    Task<> Live();
};

} // namespace game
