#include "client/presentation/parts/MaterialCustomMultiColor.h"

#include "engine/core/Object.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

void MaterialCustomMultiColor::onFrame() {
    auto* renderer = object().component<MeshRenderer>();
    Material* material = renderer ? renderer->ownMaterial() : nullptr;
    if (!material) return;
    for (auto& [name, color, by] : elements) material->set(Name(name), color * Color{by, by, by, by});
}

RECORD(MaterialColorCustom_Element) { FIELDS(name, color, intensity); }

REGISTER(MaterialCustomMultiColor, Component) { FIELDS(elements); }

} // namespace game
