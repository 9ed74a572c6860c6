#pragma once

#include <memory>
#include <vector>

#include "client/presentation/Soil.h"
#include "engine/core/Component.h"
#include "engine/draw/Mesh.h"

namespace engine {
class MeshRenderer;
}

namespace game {

// The ground of a place with all PlacePiece objects below it. Without graphics it builds nothing.
//
//     [Surroundings] : PlaceGround soil=Forest
//       [Oak]  at=-5.6,0,4.4 : PlacePiece kind=Tree
class PlaceGround final : public Component {
public:
    SOIL soil = SOIL::Forest;
    float side = SoilSide; // metres of ground around the middle
    Color tint{1, 1, 1, 1}; // multiplies the picture of the soil
    float seenWithin = 0; // metres around the middle where cameras stand: what turns its back on them all is left out

    void set(Name value, Vector4 to); // on the materials of all its parts; nothing before it is built
    void set(Name value, float to) { set(value, Vector4{to, 0, 0, 0}); }

    void onFrame() override;

private:
    void buildUp();
    MeshRenderer& show(const char* name, const char* material, std::unique_ptr<Mesh> mesh, bool casts);
    std::vector<std::unique_ptr<Mesh>> meshes;
    std::vector<Ref<MeshRenderer>> parts;
    std::vector<Ref<MeshRenderer>> extras; // grass and beams of light: not at the lowest quality
};

} // namespace game
