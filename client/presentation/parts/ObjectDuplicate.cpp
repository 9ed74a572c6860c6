/*
 * Clones the target under this object at the start, then shows or hides the copy by isStartActive.
 */
#include "client/presentation/parts/ObjectDuplicate.h"

#include "engine/core/World.h"

namespace game {

void ObjectDuplicate::onStarted() {
    if (!target) return;
    newobject = clone(*target, object());
    newobject->show(isStartActive);
}

REGISTER(ObjectDuplicate, Component) { FIELDS(target, isStartActive); }

} // namespace game
