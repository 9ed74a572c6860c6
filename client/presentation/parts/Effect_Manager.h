#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Ends an effect after a time, or parts of it by events of its animation.
class Effect_Manager final : public Component {
public:
    float totalDurationTime = 1; // seconds
    std::vector<Ref<Object>> particleList;

    void EffectManager_DestroyParticle(int index); // lets that part play out
    void EffectManager_Destroy();

    void onStarted() override;
    void onFrame() override;

private:
    double startTime = 0;
};

} // namespace game
