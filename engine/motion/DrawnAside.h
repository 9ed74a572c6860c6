#pragma once

#include "engine/core/Component.h"

namespace engine {

// Draws an object, with all that hangs on it, beside the place where it counts. In frames it stands there; during physics
// steps it is back, so that nothing that lives in steps notices. If something else places it in a frame, it counts there.
class DrawnAside final : public Component {
public:
    void set(Vector3 way); // in the world; call it in frames
    Vector3 way() const { return way_; }
    static Vector3 wayOf(const Object& object); // for what is made in a step at its place and doesn't hang on it

    void onDisabled() override { goBack(); }

private:
    friend struct StepRecorder;
    void goBack();
    void goAside();

    Vector3 way_;
    Vector3 own, aside; // local positions
    bool isAside = false;
};

} // namespace engine
