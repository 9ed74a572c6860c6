#pragma once

#include <vector>

#include "client/presentation/MeshMaterials.h"
#include "engine/core/Component.h"
#include "engine/draw/Shader.h"

namespace game {

// Lets animations choose the shader of an object.
class ShaderChanger final : public Component {
public:
    std::vector<Ref<Shader>> shaders;
    bool withSubObjects = true;

    void Change(int index);

    void onStarted() override;

private:
    Materials materials;
};

} // namespace game
