#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A small panel at the finger that tells about what is pressed. It stays while the finger does, and closes at the next touch
// or by itself.
class BaseInfoScript : public Component {
public:
    // Set by templates.
    Ref<Object> InfoFrame; // a widget
    float AutoCloseTime = 5; // seconds, from when the finger is lifted

    void ResetPosition(); // call it when the panel has been filled
    virtual void UnCollider(); // lets touches through
    void Close();
    void onFrame() override;

private:
    bool unCollider = false;
    double closesAt = 0; // real time: a fight may stand still behind it
};

} // namespace game
