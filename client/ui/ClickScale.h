#pragma once

#include "client/Hook.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace game {

// Moves its target aside and back when the player lifts the finger from it.
class ClickScale : public Component {
public:
    Ref<Object> tweenTarget; // null: the object of this component
    Vector3 pressed{2, -2, 0};
    float duration = 0.2f;

    // Whether the player is dragging the world map: lifting the finger is no click then. Set by the map.
    static inline Hook<bool()> isMapDragged;

    void OnPress(bool down);
    void onStarted() override;
    void onDisabled() override;

private:
    Task<> Hop();
    Vector3 mPos;
    bool mStarted = false;
};

} // namespace game
