#pragma once

#include "engine/core/Component.h"

namespace engine {

// Draws an object and its children beside its true position, for example a unit that another one hides. In frames the
// object stands there; for physics steps it returns, so that the rules of the game see its true position. If other code
// moves the object in a frame, the new position becomes the true one.
class DrawnAside final : public Component {
public:
    void set(Vector3 way); // offset in world space; call it in frames only
    Vector3 way() const { return way_; }
    // In a physics step, returns how far from its present position the object will be drawn; in frames, 0. For effects
    // that are created at this position, but not as children of the object.
    static Vector3 wayOf(const Object& object);

    void onDisabled() override { goBack(); }

private:
    friend struct StepRecorder;
    void goBack();
    void goAside();

    Vector3 way_;
    Vector3 own, aside; // local positions: the true one, and where it is drawn
    bool isAside = false;
};

} // namespace engine
