#include "client/presentation/ScenarioMaterial.h"

#include "engine/core/Object.h"

namespace game {

void ScenarioMaterial::onCreated() {
    skinned = object().below<SkinRenderer>(Hidden::Include);
    SetFaceTexture(nullptr);
}

// Shows a texture as the face; null: the model's own face. The shader is set each time, since a status effect, for
// example, may have replaced the material.
void ScenarioMaterial::SetFaceTexture(Ref<Texture> texture) {
    Material* material = FaceShader && skinned ? skinned->ownMaterial() : nullptr;
    if (!material) return;
    material->setShader(*FaceShader);
    const Vector4 rect = texture ? FaceRect : Vector4{0, 0, -1, -1};
    material->setTextureOffset(ID_FaceTex, {rect.x, rect.y});
    material->setTextureScale(ID_FaceTex, {rect.z, rect.w});
    material->set(ID_FaceTex, texture.get());
}

void ScenarioMaterial::OnFace(int index) {
    const bool isKnown = index >= 0 && index < std::ssize(FaceList);
    SetFaceTexture(isKnown ? FaceList[static_cast<size_t>(index)] : nullptr);
}

REGISTER(ScenarioMaterial, Component) {
    FIELDS(FaceShader, FaceRect, FaceList, ID_FaceTex);
    OPERATIONS(OnFace);
}

} // namespace game
