#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// What the rules ask of the camera of a battle, and tell it. The component that moves it derives from this one.
class BattleCamera : public Component {
public:
    virtual bool IntroCameraComplete() const { return true; } // the units wait for it

    // A scene has led into the next fight with heroes of its own: the player may still be touching that on.
    static inline bool followsTalk = false;

    static BattleCamera* Main();   // null in a battle without a camera
    static bool IsIntroComplete(); // also without such a camera

    // ---- Messages ----

    virtual void StartInteractionMode() {} // the player chooses a target, or a unit is sent somewhere
    virtual void EndInteractionMode() {}
    virtual void SetWinCamera() {}
    virtual void SetShake(float strength) {}
    virtual void UnsetTarget(Object* caster) {} // his skill was interrupted
};

} // namespace game
