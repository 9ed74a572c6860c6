#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/motion/Clip.h"

namespace engine {

// A model from a glTF 2.0 file, with all that belongs to it inside: a tree of parts, meshes, materials, bones, clips. A
// Figure puts it into the world.
class Model : public Asset {
public:
    static constexpr const char* kind = "model";

    Model(std::string name, const std::string& bytes); // .glb or .gltf; FormatError

    struct Part {
        std::string name;
        int parent = -1; // always before its children
        Vector3 place;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        Ref<Mesh> mesh; // none: a joint
        std::vector<Ref<Material>> materials;
    };
    std::vector<Part> parts;
    std::vector<std::unique_ptr<Clip>> clips;

private:
    friend struct ModelReader;
    std::vector<std::unique_ptr<Texture>> textures;
    std::vector<std::unique_ptr<Material>> materials;
    std::vector<std::unique_ptr<Mesh>> meshes;
};

} // namespace engine
