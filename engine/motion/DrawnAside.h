#pragma once

#include "engine/core/Component.h"

namespace engine {

// Draws an object and its children beside its true position, for example a unit that another unit hides. During frame
// updates the object is at the shifted position; for physics steps it returns to its true position, which the rules of
// the game need. If other code moves the object during a frame update, the new position becomes the true one.
class DrawnAside final : public Component {
public:
    void set(Vector3 way); // offset in world space; call it only during frame updates
    Vector3 way() const { return way_; }
    // Returns the offset by which the object will be shifted before it is drawn, or 0 during frame updates, when it is
    // shifted already. An effect that a physics step creates at the object's position, but not as its child, must be
    // moved by this offset.
    static Vector3 wayOf(const Object& object);

    void onDisabled() override { goBack(); }

private:
    friend struct StepRecorder;
    void goBack();
    void goAside();

    Vector3 way_;
    Vector3 own, aside; // local positions: the true one and the shifted one
    bool isAside = false;
};

} // namespace engine
