/*
 * Multiplies color by intensity in each frame and writes the product to the material property that
 * Property() names, so that a derived class can choose another property.
 */
#include "client/presentation/MaterialColor.h"

#include "engine/core/Object.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

void MaterialColor::onFrame() {
    auto* renderer = object().component<MeshRenderer>();
    if (Material* material = renderer ? renderer->ownMaterial() : nullptr)
        material->set(Property(), color * Color{intensity, intensity, intensity, intensity});
}

REGISTER(MaterialColor, Component) { FIELDS(color, intensity); }

} // namespace game
