#include "client/presentation/parts/EnvironmentScriptForEditor.h"

#include "client/presentation/CharacterShadow.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"

namespace game {

void EnvironmentScriptForEditor::SetEnvironmentToGameObject(Object* object) {
    if (!object) return;
    for (auto* renderer : object->allBelow<MeshDrawing>(Hidden::Include))
        for (auto& material : renderer->materials) SetEnvironmentToMaterial({material.get()});
}

void EnvironmentScriptForEditor::Setup() {
    for (Object* root : rootObjects())
        if (root->isActive()) SetEnvironmentToGameObject(root);
}

void EnvironmentScriptForEditor::DrawShadowToAllSkinnedMesh() {
    for (auto* skin : findAll<SkinRenderer>()) {
        if (skin->object().component<CharacterShadow>()) continue;
        skin->object().add<CharacterShadow>().intensity = 0.75f;
    }
}

REGISTER(EnvironmentScriptForEditor, EnvironmentScript) {
    OPERATIONS(SetEnvironmentToGameObject, Setup, DrawShadowToAllSkinnedMesh);
}

} // namespace game
