/*
 * Clones each template below this object, with a neutral local transform and this object's layer.
 * SetStart does not remember earlier runs, so each call adds another set of copies.
 */
#include "client/presentation/parts/ActiveInstantiate.h"

#include "engine/core/World.h"

namespace game {

void ActiveInstantiate::onStarted() {
    if (!bWaitForMessage) SetStart();
}

void ActiveInstantiate::SetStart() {
    for (auto& source : objects) {
        // Empty entries of the list are skipped.
        if (!source) continue;
        Object& copy = clone(*source, object());
        copy.transform().setLocalPosition({});
        copy.transform().setLocalRotation({});
        copy.transform().setLocalScale(Vector3::one());
        copy.setLayerBelow(object().layer());
    }
}

REGISTER(ActiveInstantiate, Component) {
    FIELDS(bWaitForMessage, objects);
    OPERATIONS(SetStart);
}

} // namespace game
