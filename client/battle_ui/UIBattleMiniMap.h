#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/motion/ClipPlayer.h"

namespace engine {
class Clip;
class LineRenderer;
} // namespace engine

namespace game {

class WidgColorController;

// A small map of the way through a stage. The cursor moves on by a second of its clip with each scene and leaves a trail.
class UIBattleMiniMap : public Component {
public:
    Ref<Object> lineObject; // has the trail's LineRenderer
    Ref<Object> cursorObject; // has the ClipPlayer
    Ref<Clip> cursorMoveClip;
    static constexpr float delayLength = 1.5f; // seconds until it appears

    void onEnabled() override;
    void onStarted() override;
    void onPhysicsStep() override;

    std::vector<Vector3> linePositions;

private:
    void AddToTrail();

    Ref<LineRenderer> line;
    Ref<WidgColorController> fadein;
    ClipPlayer::Handle aniState;
    Vector3 prevCursorPosition;
    float delayTime = 0;
    float cursorMoveTimeStorage = 0; // time of the clip so far
    int prevLevel = 0; // zone in which it was shown last
    bool bFading = false;
};

} // namespace game
