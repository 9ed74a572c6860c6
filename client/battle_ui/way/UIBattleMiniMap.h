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

    // Each zone has a map of its own, which goes on where the one before it ended.
    static inline std::vector<Vector3> linePositions;

private:
    void AddToTrail() const;
    void ShowTrail() const;

    Ref<LineRenderer> line;
    Ref<WidgColorController> fadein;
    ClipPlayer::Handle aniState;
    static inline Vector3 prevCursorPosition;
    static inline float cursorMoveTimeStorage = 0; // time of the clip so far
    static inline int prevLevel = 0; // zone in which it was shown last
    double delayTime = 0;
    bool bFading = false;
};

} // namespace game
