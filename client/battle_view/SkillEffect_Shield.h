#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Pieces that circle around a shielded unit. Each hit that the shield takes removes some.
class SkillEffect_Shield final : public Component {
public:
    Ref<Object> ShieldPrefab;
    int MaxCount = 4;
    float Speed = 1; // turns per second

    void SetTarget(Object* unit);
    void SetCount(int count); // removes pieces until `count` are left; never adds any
    void SetDuration(float seconds);
    void PlzDestroy();

    void onCreated() override { shieldCount = MaxCount; }
    void onStarted() override;
    void onFrame() override;

private:
    std::vector<Ref<Object>> shields;
    int shieldCount = 0;
    Ref<Object> target;
};

} // namespace game
