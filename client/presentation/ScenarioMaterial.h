#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Shader.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/draw/Texture.h"

namespace game {

// Lets the animations of a hero choose his face: a texture that FaceShader draws over the face of the model. The
// animation event "OnFace 2" shows FaceList[2]; a number without an entry shows the model's own face.
class ScenarioMaterial final : public Component {
public:
    Ref<Shader> FaceShader; // null: the model stays as it is
    Vector4 FaceRect{0, 0, -1, -1}; // offset (x, y) and scale (z, w) of the face texture
    std::vector<Ref<Texture>> FaceList;
    std::string ID_FaceTex = "_FaceTex"; // the shader's name for the face texture

    void SetFaceTexture(Ref<Texture> texture);
    void OnFace(int index);

    void onCreated() override;

private:
    Ref<SkinRenderer> skinned;
};

} // namespace game
