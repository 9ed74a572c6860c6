#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

// Destroys an effect when its particles have ended. With DURATION, PlzDestroy is called after a time and stops the
// particles. An effect with trails ends only after PlzDestroy, when its trails have faded.
class ParticleTerminatorAdvance final : public Component {
public:
    MEMBER_ENUM(TERMINATE_TYPE, DURATION, PLAY_END);
    float duration = 1; // seconds from the effect's creation
    TERMINATE_TYPE terminateType = TERMINATE_TYPE::PLAY_END;

    void PlzDestroy();

    void onCreated() override;
    void onFrame() override;

private:
    std::vector<Ref<ParticleSystem>> ps;
    std::vector<Ref<MeshRenderer>> mr;
    float trailTime = -1; // seconds that the longest trail stays visible; -1: no trails
    float lapsedTime = 0;
    double startTime = 0;
    bool isWaitingToEnd = false;
};

} // namespace game
