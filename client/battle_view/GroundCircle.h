#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Mesh.h"

namespace game {

// A circle that lies on the ground, over its humps and hollows. It belongs beside a MeshRenderer. Its texture
// coordinates are those of a flat square, so it can have the same materials.
class GroundCircle final : public Component {
public:
    void Lay(Vector3 centre, float radius); // metres

private:
    Mesh mesh{"circle"};
    Vector3 laidAt;
    float laidRadius = 0;
};

} // namespace game
