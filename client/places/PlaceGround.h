#pragma once

#include <memory>
#include <vector>

#include "client/places/Soil.h"
#include "engine/core/Component.h"
#include "engine/draw/Mesh.h"

namespace engine {
class MeshRenderer;
}

namespace game {

struct PlaceMeshes;

// The ground of a place with all PlacePiece objects below it. Without graphics it builds nothing.
//
//     [Surroundings] : PlaceGround soil=Forest
//       [Oak]  at=-5.6,0,4.4 : PlacePiece kind=Tree
class PlaceGround final : public Component {
public:
    SOIL soil = toEnum<SOIL>("Forest");
    float side = SoilSide; // metres of ground around the middle
    Color tint{1, 1, 1, 1}; // multiplies the picture of the soil
    // Metres around the middle. What turns its back on all of them is left out.
    float seenWithin = 0;

    void set(Name value, Vector4 to); // on the materials of all its parts; nothing before it is built
    void set(Name value, float to) { set(value, Vector4{to, 0, 0, 0}); }

    void onFrame() override;

private:
    void buildUp();
    void show(Object& holder, const PlaceMeshes& merged);
    MeshRenderer& show(Object& holder, const char* name, const char* material, std::unique_ptr<Mesh> mesh, bool casts);
    std::vector<std::unique_ptr<Mesh>> meshes;
    std::vector<Ref<MeshRenderer>> parts;
    std::vector<Ref<MeshRenderer>> extras; // grass and beams of light: not at the lowest quality
};

// The pieces below it get meshes of their own, so that they can be hidden without the others.
class PlacePart final : public Component {};

} // namespace game
