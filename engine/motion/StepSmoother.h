#pragma once

#include "engine/core/Component.h"

namespace engine {

// Smooths the movement of an object whose parent moves in physics steps. The object is drawn up to one step behind its
// parent and catches up before the next step. Movement of the parent outside physics steps is drawn at once. Add a
// StepSmoother to the figure of a unit: if the unit's Animator runs in steps, the limbs move smoothly, too.
class StepSmoother : public Component {
public:
    float longest = 1; // metres; a longer movement in one step is a jump, which is drawn at once

    void onEnabled() override;
    void onAnimate() override;
    void onLateFrame() override;
    void onDisabled() override;

private:
    friend struct StepRecorder;
    void place(Vector3 behind);
    class Poser* figure() const; // Poser of the parent's Animator; null if the Animator does not run in physics steps

    Vector3 before; // the parent's position before the step
    Vector3 lastMove; // the parent's movement in the last step
    Vector3 rest; // local position without smoothing
    Vector3 placed; // local position that this component has set last
};

} // namespace engine
