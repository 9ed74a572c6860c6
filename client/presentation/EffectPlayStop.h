#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class MeshRenderer;
}

namespace game {

// Fades an effect in and out: the colour of its meshes changes between black and white.
class EffectPlayStop final : public Component {
public:
    MEMBER_ENUM(PLAY_FLAG, NONE, PLAY, STOP);
    float speed = 1; // seconds that a fade takes
    PLAY_FLAG playFlag = PLAY_FLAG::NONE;

    void Play() { Begin(PLAY_FLAG::PLAY); }
    void Stop() { Begin(PLAY_FLAG::STOP); } // fades out, then hides the object

    void onCreated() override;
    void onStarted() override;
    void onFrame() override;

private:
    void Begin(PLAY_FLAG flag);
    double startTime = 0;
    std::vector<Ref<MeshRenderer>> meshs;
};

} // namespace game
