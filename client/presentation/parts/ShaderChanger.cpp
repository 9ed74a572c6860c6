/*
 * Collects the materials once at the start; Change then gives them all the shader at an index. An
 * index out of range or an empty entry leaves the shaders as they are.
 */
#include "client/presentation/parts/ShaderChanger.h"

namespace game {

void ShaderChanger::onStarted() { materials = firstMaterials(object(), withSubObjects); }

void ShaderChanger::Change(int index) {
    const auto place = static_cast<size_t>(index);
    if (index < 0 || place >= shaders.size() || !shaders[place]) return;
    for (auto& material : materials)
        if (material) material->setShader(*shaders[place]);
}

REGISTER(ShaderChanger, Component) {
    FIELDS(shaders, withSubObjects);
    OPERATIONS(Change);
}

} // namespace game
