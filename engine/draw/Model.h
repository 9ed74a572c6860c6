#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/motion/Clip.h"

namespace engine {

struct ModelFile;

// A model from a glTF 2.0 file: a tree of parts, with meshes, materials, bones and animation clips. The file has to
// contain its buffers and pictures, not refer to other files. The component Figure shows a model.
class Model : public Asset {
public:
    static constexpr const char* kind = "model";

    Model(std::string name, const std::string& bytes); // content of a .glb or .gltf file; throws FormatError
    Model(std::string name, ModelFile file);

    struct Part {
        std::string name;
        int parent = -1; // index of the parent in `parts`, where parents come before their children; -1: none
        Vector3 place;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        Ref<Mesh> mesh; // null for parts without a shape, such as joints
        std::vector<Ref<Material>> materials;
    };
    std::vector<Part> parts;
    std::vector<std::unique_ptr<Clip>> clips;

private:
    std::vector<std::unique_ptr<Texture>> textures;
    std::vector<std::unique_ptr<Material>> materials;
    std::vector<std::unique_ptr<Mesh>> meshes;
};

} // namespace engine
