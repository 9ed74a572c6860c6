#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The interface through which a battle uses the camera. The component that moves the camera derives from this class.
class BattleCamera : public Component {
public:
    virtual bool IntroCameraComplete() const { return true; } // false: the opening is not over, and all units wait

    // Set when the dialogue of a story scene leads straight into a battle. The opening then takes a second longer,
    // since the player may still be tapping through the dialogue.
    static inline bool followsTalk = false;

    static BattleCamera* Main();   // null in a battle without a camera
    static bool IsIntroComplete(); // true without a BattleCamera

    // ---- Messages ----

    virtual void StartInteractionMode() {} // the player chooses a target, or has sent a unit somewhere
    virtual void EndInteractionMode() {}
    virtual void SetWinCamera() {}
    virtual void SetShake(float strength) {}
    virtual void UnsetTarget(Object* caster) {} // the caster's skill was cancelled
};

} // namespace game
