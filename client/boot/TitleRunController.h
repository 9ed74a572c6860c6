#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A figure that runs through the background of the title. When the one marked as last checker has run far enough, all
// figures return to their start.
class TitleRunController : public Component {
public:
    float speed = 1;
    bool lastChecker = false;
    float lastCheckerDistance = 64;

    void Reposition(); // returns all figures
    void Repose();     // returns this one

    void onCreated() override;
    void onRootMotion(Vector3 moved) override;

private:
    Vector3 original_pos;
};

} // namespace game
