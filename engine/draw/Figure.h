#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/draw/Model.h"

namespace engine {

// Shows a model, and gives its clips to the Animator of this object or of an ancestor. Each bone and mesh of the model
// becomes an object of the same name below this object. If such an object already exists, it is used, so things can be
// attached to bones:
//
//     [Knight] : Animator controller=Hero : Figure model=Knight
//       [Weapon]
//         [Torch] use=Torch
class Figure : public Component {
public:
    Ref<Model> model;
    Ref<Texture> colors; // replaces the main texture of the model
    std::vector<Ref<Material>> extra; // additional materials for all meshes, for example an outline
    std::vector<std::string> without; // bones that are hidden with all their children; for example [Weapon Shield]

    void onCreated() override;

private:
    void dress(class MeshDrawing& part, const Model::Part& from) const;
};

} // namespace engine
