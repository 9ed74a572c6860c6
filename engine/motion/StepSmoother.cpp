/*
 * Draws an object behind a parent that moves in physics steps, by a distance that shrinks to
 * nothing until the next step. Before a step, StepRecorder restores the true poses and notes where
 * the parent is; after it, it records the movement and the new pose. The frames in between only
 * read these records: onAnimate() poses the limbs and onLateFrame() shifts the object.
 */
#include "engine/motion/StepSmoother.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/core/Steps.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/motion/Animator.h"
#include "engine/motion/DrawnAside.h"

namespace engine {

struct StepRecorder {
    static void beforeStep() {
        // Comes first, so that the parent's position is noted without the shift. For the same
        // reason, goAside() comes last in afterStep().
        for (DrawnAside& drawn : componentsOf<DrawnAside>()) drawn.goBack();
        for (StepSmoother& smoother : componentsOf<StepSmoother>()) {
            if (Object* parent = smoother.object().parent()) smoother.before = parent->transform().position();
            if (Poser* figure = smoother.figure()) figure->returnToStep();
        }
    }
    static void afterStep() {
        for (StepSmoother& smoother : componentsOf<StepSmoother>()) {
            if (Object* parent = smoother.object().parent()) {
                smoother.lastMove = parent->transform().position() - smoother.before;
                if (smoother.lastMove.length() > smoother.longest) smoother.lastMove = {};
            }
            if (Poser* figure = smoother.figure()) figure->keepStep();
        }
        for (DrawnAside& drawn : componentsOf<DrawnAside>()) drawn.goAside();
    }
};

Poser* StepSmoother::figure() const {
    const Object* parent = object().parent();
    Animator* animator = parent && livesInSteps(*parent) ? parent->component<Animator>() : nullptr;
    return animator ? &animator->poser : nullptr;
}

void StepSmoother::onEnabled() {
    // An old movement would shift the object as soon as it appears again.
    lastMove = {};
    rest = placed = transform().localPosition();
    if (Poser* poser = figure()) poser->forgetSteps();
}

void StepSmoother::onAnimate() {
    if (Poser* poser = figure()) poser->showBetween(stepShare());
}
// If the parent moved 0.4 metres and a quarter of the step has passed, the object is 0.4 * 0.75 =
// 0.3 metres behind.
void StepSmoother::onLateFrame() { place(lastMove * (1 - stepShare())); }
void StepSmoother::onDisabled() { place({}); }

void StepSmoother::place(Vector3 behind) {
    Object* parent = object().parent();
    if (!parent) return;
    if (transform().localPosition() != placed) rest = transform().localPosition(); // moved by other code
    // The movement is in world space, but the local position is in the parent's space. Without a
    // shift, the matrix need not be inverted.
    Vector3 local = behind == Vector3() ? behind : parent->transform().world().inverse().direction(behind);
    transform().setLocalPosition(placed = rest - local);
}

// Enlists both functions once for all components, when static variables are initialised.
static const bool enlisted = [] {
    World::addTurn(World::Turn::BeforeStep, StepRecorder::beforeStep);
    World::addTurn(World::Turn::AfterStep, StepRecorder::afterStep);
    return true;
}();

REGISTER(StepSmoother, Component) { FIELDS(longest); }

} // namespace engine
