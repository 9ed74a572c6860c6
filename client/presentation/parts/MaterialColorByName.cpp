#include "client/presentation/parts/MaterialColorByName.h"

#include "engine/core/Object.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"

namespace game {

void MaterialColorByName::Tint(const Object& target) const {
    auto write = [this](MeshDrawing* mesh) {
        if (Material* material = mesh ? mesh->ownMaterial() : nullptr)
            material->set(Name(colorName), color * Color{intensity, intensity, intensity, intensity});
    };
    if (isWithchild) {
        for (auto* mesh : target.allBelow<MeshDrawing>(Hidden::Include)) write(mesh);
    } else if (auto* skin = target.component<SkinRenderer>()) {
        write(skin);
    } else {
        write(target.component<MeshRenderer>());
    }
}

void MaterialColorByName::onFrame() {
    if (targetObjects.empty()) return Tint(object());
    for (auto& target : targetObjects)
        if (target) Tint(*target);
}

REGISTER(MaterialColorByName, Component) { FIELDS(colorName, color, intensity, targetObjects, isWithchild); }

} // namespace game
