/*
 * On each enabling, overwrites the look of the object's own TextureWidget with that of the target.
 * The material is taken over whole, or else only its shader is.
 */
#include "client/ui/parts/Widg_CloneTexture.h"

#include "engine/core/Object.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

Widg_CloneTexture::Widg_CloneTexture() = default;

// Defined here because a unique_ptr can only destroy a complete type, and the header just declares
// Material.
Widg_CloneTexture::~Widg_CloneTexture() = default;

void Widg_CloneTexture::onEnabled() {
    TextureWidget* widget = object().component<TextureWidget>();
    if (!widget || !target) return;
    widget->texture = target->texture;
    widget->uv = target->uv;
    widget->kind = target->kind;
    widget->flip = target->flip;
    if (withColor) widget->color = target->color;
    if (withMaterial) {
        widget->material = target->material;
    } else if (withShader && widget->material && target->material && target->material->shader()) {
        // The shader goes into a copy, so that the material itself stays unchanged for its other
        // users.
        own = widget->material->copy();
        own->setShader(*target->material->shader());
        widget->material = *own;
    }
}

REGISTER(Widg_CloneTexture, Component) { FIELDS(target, withMaterial, withShader, withColor); }

} // namespace game
