#pragma once

#include "engine/core/Component.h"

namespace engine {

// Lets a child of an object that moves in physics steps move smoothly at any frame rate. The child is drawn up to one
// step behind its parent and catches up before the next step. Movement of the parent outside physics steps is drawn at
// once. Put the figure of a unit below an object with this component: then its limbs move as smoothly.
class StepSmoother : public Component {
public:
    float longest = 1; // metres; a longer way in one step is a jump and is drawn at once

    void onEnabled() override;
    void onAnimate() override;
    void onLateFrame() override;
    void onDisabled() override;

private:
    friend struct StepRecorder;
    void place(Vector3 behind);
    class Poser* figure() const; // of the parent; null if it has no animation in steps

    Vector3 before; // the parent's position before the step
    Vector3 way;    // of the last step
    Vector3 rest; // local position without smoothing
    Vector3 placed; // local position that was set last
};

} // namespace engine
