/*
 * Forwards one value at a time to a widget, object or component and keeps no state of its own.
 * Text, sprite name, fill, texture and colour are written straight into public fields, so nothing
 * checks or clamps them here. Alpha, visibility and enabling go through a method of the target.
 */
#pragma once

#include <string_view>

#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextureWidget.h"

namespace engine {

// Short functions for widgets that a template may leave out: each does nothing if the reference is null. For several
// steps use with(label, [&](Label& label) { ... }).

inline void setText(const Ref<Label>& label, std::string_view text) {
    if (Label* there = label.get()) there->text = text;
}
inline void setSprite(const Ref<Sprite>& sprite, std::string_view name) {
    if (Sprite* there = sprite.get()) there->name = name;
}
// Stores the value as given; Sprite::paint() clamps it to 0..1 when it draws.
inline void setFill(const Ref<Sprite>& sprite, float fill) {
    if (Sprite* there = sprite.get()) there->fill = fill;
}
inline void setTexture(const Ref<TextureWidget>& widget, const Ref<Texture>& texture) {
    if (TextureWidget* there = widget.get()) there->texture = texture;
}
inline void setColor(const Ref<Widget>& widget, Color color) {
    if (Widget* there = widget.get()) there->color = color;
}
inline void setAlpha(const Ref<Area>& area, float alpha) {
    if (Area* there = area.get()) there->setAlpha(alpha);
}

inline void setShown(const Ref<Object>& object, bool on) {
    if (Object* there = object.get()) there->show(on);
}
// Shows or hides the whole object that holds the component, whereas setEnabled() switches the
// component alone.
inline void setShown(const Ref<Component>& component, bool on) {
    if (Component* there = component.get()) there->object().show(on);
}
inline void setEnabled(const Ref<Component>& component, bool on) {
    if (Component* there = component.get()) there->setEnabled(on);
}

} // namespace engine
