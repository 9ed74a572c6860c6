#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Mesh.h"

namespace game {

// A circular mesh that follows the bumps of the ground. The object needs a MeshRenderer, which draws the mesh.
class GroundCircle final : public Component {
public:
    void Lay(Vector3 centre, float radius); // metres

private:
    Mesh mesh{"circle"};
    Vector3 laidAt;
    float laidRadius = 0;
};

} // namespace game
