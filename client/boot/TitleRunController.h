#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A figure that runs through the background of the title. When the last one has gone far enough, all start over.
class TitleRunController : public Component {
public:
    float speed = 1;
    bool lastChecker = false;
    float lastCheckerDistance = 64;

    void Reposition(); // all
    void Repose();     // this one

    void onCreated() override;
    void onRootMotion(Vector3 moved) override;

private:
    Vector3 original_pos;
};

} // namespace game
