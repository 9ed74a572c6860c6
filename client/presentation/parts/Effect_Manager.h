#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Destroys an effect after a time. Events of its animation can end single parts of it earlier.
class Effect_Manager final : public Component {
public:
    float totalDurationTime = 1; // seconds
    std::vector<Ref<Object>> particleList;

    void EffectManager_DestroyParticle(int index);
    void EffectManager_Destroy();

    void onStarted() override;
    void onFrame() override;

private:
    double startTime = 0;
};

} // namespace game
