/*
 * Shifts an object by an offset in world space and can put it back to the local position it had
 * before.
 */
#include "engine/motion/DrawnAside.h"

#include "engine/core/Object.h"

namespace engine {

void DrawnAside::set(Vector3 way) {
    if (way == way_) return;
    goBack();
    way_ = way;
    if (isActive()) goAside();
}

Vector3 DrawnAside::wayOf(const Object& object) {
    const auto* drawn = object.component<DrawnAside>();
    return drawn && !drawn->isAside ? drawn->way_ : Vector3();
}

void DrawnAside::goBack() {
    if (!std::exchange(isAside, false)) return;
    // If the object has been moved since goAside(), it stays where it is, as going back would undo
    // that move.
    if (transform().localPosition() == aside) transform().setLocalPosition(own);
}

void DrawnAside::goAside() {
    if (way_ == Vector3()) return;
    own = transform().localPosition();
    transform().setPosition(transform().position() + way_);
    aside = transform().localPosition();
    isAside = true;
}

REGISTER(DrawnAside, Component) {}

} // namespace engine
