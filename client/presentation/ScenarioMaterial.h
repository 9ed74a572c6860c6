#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Shader.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/draw/Texture.h"

namespace game {

// Lets the animations of a hero choose his face: a texture that a shader of its own lays over that of the model. Events
// "OnFace 2" in his clips or controller name one of the list; any other number shows none.
class ScenarioMaterial final : public Component {
public:
    Ref<Shader> FaceShader; // null: the model stays as it is
    Vector4 FaceRect{0, 0, -1, -1}; // offset and scale of the texture
    std::vector<Ref<Texture>> FaceList;
    std::string ID_FaceTex = "_FaceTex"; // the shader's name for it

    void SetFaceTexture(Ref<Texture> texture);
    void OnFace(int index);

    void onCreated() override;

private:
    Ref<SkinRenderer> skinned;
};

} // namespace game
