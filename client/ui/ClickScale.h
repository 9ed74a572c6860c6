#pragma once

#include "client/Hook.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace game {

// Moves its target aside and back when the player lifts the finger from it.
class ClickScale : public Component {
public:
    Ref<Object> tweenTarget; // null: its own object
    Vector3 pressed{2, -2, 0};
    float duration = 0.2f;

    static inline Hook<bool()> isMapDragged; // set by the world map, since lifting the finger after a drag is no click

    void OnPress(bool down);
    void onStarted() override;
    void onDisabled() override;

private:
    Task<> Hop();
    Vector3 mPos;
    bool mStarted = false;
};

} // namespace game
