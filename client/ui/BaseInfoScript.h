#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A small panel beside the finger with information about what the player presses. It stays open while the finger is
// down. Then it closes at the next touch, or after AutoCloseTime.
class BaseInfoScript : public Component {
public:
    // Set by the object's template.
    Ref<Object> InfoFrame; // has a Widget, which ResetPosition moves
    float AutoCloseTime = 5; // seconds from lifting the finger until the panel closes

    void ResetPosition(); // moves the panel to the finger; call it after filling the panel, since its size matters
    virtual void UnCollider(); // makes all widgets of the panel ignore touches
    void Close();
    void onFrame() override;

private:
    bool unCollider = false;
    double closesAt = 0; // real time, since a fight behind the panel may be paused
};

} // namespace game
