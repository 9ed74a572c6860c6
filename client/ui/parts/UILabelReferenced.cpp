/*
 * Keeps the text of the Label on its own object equal to that of ReferenceLabel.
 */
#include "client/ui/parts/UILabelReferenced.h"

#include "engine/core/Object.h"
#include "engine/widgets/Label.h"

namespace game {

// Writes only when the values differ, and does nothing if either label is missing.
template <class T, class V>
static void follow(const Component& of, const Ref<T>& reference, V T::* value) {
    T* mine = of.object().component<T>();
    if (mine && reference && mine->*value != reference.get()->*value) mine->*value = reference.get()->*value;
}

void UILabelReferenced::onLateFrame() { follow(*this, ReferenceLabel, &Label::text); }

REGISTER(UILabelReferenced, Component) { FIELDS(ReferenceLabel); }

} // namespace game
