#pragma once

#include <memory>
#include <vector>

#include "client/places/Soil.h"
#include "engine/core/Background.h"
#include "engine/core/Component.h"
#include "engine/core/Scene.h"
#include "engine/draw/Mesh.h"

namespace engine {
class MeshRenderer;
class Texture;
} // namespace engine

namespace game {

class PlaceFloor;

// The ground of a place with all PlacePiece objects below it. Without graphics it builds nothing. Another thread merges
// the pieces; if nothing has prepared the ground, its first frame waits for that.
//
//     [Surroundings] : PlaceGround soil=Forest
//       [Oak]  at=-5.6,0,4.4 : PlacePiece kind=Tree
class PlaceGround final : public Component, public Preparable {
public:
    SOIL soil = toEnum<SOIL>("Forest");
    float side = SoilSide; // metres of ground around the middle
    float back = SoilSide; // it ends so far behind the middle, such as at a parapet
    Color tint{1, 1, 1, 1}; // multiplies the picture of the soil
    Color signs{1, 1, 1, 1}; // multiplies the signs on its monoliths, at any time
    // Metres around the middle. What turns its back on all of them is left out.
    float seenWithin = 0;

    void set(Name value, Vector4 to); // on the materials of all its parts; nothing before it is built
    void set(Name value, float to) { set(value, Vector4{to, 0, 0, 0}); }

    // Lets the eye see through whatever stands before this point, by a share of 0 to 1.
    void openTo(Vector3 point, float share);

    float heightAt(Vector3 point) const; // of the soil below or above the point, in the world
    static float highestAt(Vector3 place); // of all soils there; floors lie at 0
    // Where a fighter who is sent from one point of the world to another comes to stand: not inside a piece, once the
    // floors are measured. That takes some hundredths of a second.
    static Vector3 reachable(Vector3 from, Vector3 to);
    static void measureFloors();
    // How high a camera must be there, or a slope would cut off the lower edge of the picture. Water fills hollows of the
    // ground, up to the feet of the fighters at most.
    static float lowestEye(Vector3 place);

    // How many of the points a piece hides from the eye. Grass does not count; without graphics there are no pieces.
    int countHidden(Vector3 eye, const std::vector<Vector3>& points) const;

    PlaceGround() = default;
    ~PlaceGround() override;

    bool prepare() override;
    void onFrame() override;

private:
    struct Merging;
    void beginMerging();
    void show();
    void colorSigns();
    MeshRenderer& show(Object& holder, Mesh& mesh, const char* material, bool casts);

    Ref<Texture> picture;
    std::shared_ptr<Merging> merging; // only the thread uses it until the work is done
    Background work;
    size_t uploaded = 0; // meshes
    std::vector<std::unique_ptr<Mesh>> meshes;
    std::vector<Ref<MeshRenderer>> parts;
    std::vector<Ref<MeshRenderer>> signsShown;
    std::shared_ptr<PlaceFloor> floor; // null until it is measured
    std::vector<Ref<MeshRenderer>> extras; // grass and beams of light: not at the lowest quality
    bool isOpen = false;
};

// The pieces below it get meshes of their own, so that they can be hidden without the others.
class PlacePart final : public Component {
public:
    Color signs{1, 1, 1, 1}; // like those of the ground
};

} // namespace game
