#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A character that runs through the background of the title. When the character with `lastChecker` has run
// `lastCheckerDistance`, all characters return to their start.
class TitleRunController : public Component {
public:
    float speed = 1;
    bool lastChecker = false;
    float lastCheckerDistance = 64;

    void Reposition(); // moves all characters to their start
    void Repose();     // moves this character to its start

    void onCreated() override;
    void onRootMotion(Vector3 moved) override;

private:
    Vector3 original_pos;
};

} // namespace game
