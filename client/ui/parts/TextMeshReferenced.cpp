/*
 * Keeps the text of the WorldText on its own object equal to that of ReferenceTarget.
 */
#include "client/ui/parts/TextMeshReferenced.h"

#include "engine/core/Object.h"
#include "engine/draw/WorldText.h"

namespace game {

// Writes only when the values differ, and does nothing if either component is missing.
template <class T, class V>
static void follow(const Component& of, const Ref<T>& reference, V T::* value) {
    T* mine = of.object().component<T>();
    if (mine && reference && mine->*value != reference.get()->*value) mine->*value = reference.get()->*value;
}

void TextMeshReferenced::onLateFrame() { follow(*this, ReferenceTarget, &WorldText::text); }

REGISTER(TextMeshReferenced, Component) { FIELDS(ReferenceTarget); }

} // namespace game
