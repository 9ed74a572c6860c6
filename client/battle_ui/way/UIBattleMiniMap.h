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

// A small map of the path through a stage. A clip moves the cursor: the first second is played in zone 1, the next
// second in zone 2, and so on.
class UIBattleMiniMap : public Component {
public:
    Ref<Object> lineObject; // has the trail's LineRenderer
    Ref<Object> cursorObject;
    Ref<Clip> cursorMoveClip;
    static constexpr float delayLength = 1.5f; // seconds until the map appears

    void onEnabled() override;
    void onStarted() override;
    void onPhysicsStep() override;

    // The trail so far. Each zone has a map of its own, which continues the trail of the last one.
    static inline std::vector<Vector3> linePositions;

private:
    void AddToTrail() const;
    void ShowTrail() const;

    Ref<LineRenderer> line;
    Ref<WidgColorController> fadein;
    ClipPlayer::Handle aniState;
    static inline Vector3 prevCursorPosition;
    static inline float cursorMoveTimeStorage = 0; // seconds of the clip that have been played so far
    static inline int prevZone = 0; // zone in which the map was shown last
    double delayTime = 0;
    bool bFading = false;
};

} // namespace game
