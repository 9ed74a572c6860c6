/*
 * Late in each frame, compares the texture of the object's own TextureWidget with that of the
 * reference and assigns it only if they differ; nothing happens while either widget is absent.
 */
#include "client/ui/parts/UITextureReferenced.h"

#include "engine/core/Object.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

template <class T, class V>
static void follow(const Component& of, const Ref<T>& reference, V T::* value) {
    T* mine = of.object().component<T>();
    if (mine && reference && mine->*value != reference.get()->*value) mine->*value = reference.get()->*value;
}

void UITextureReferenced::onLateFrame() { follow(*this, ReferenceTexture, &TextureWidget::texture); }

REGISTER(UITextureReferenced, Component) { FIELDS(ReferenceTexture); }

} // namespace game
