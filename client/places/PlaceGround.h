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

// The ground of a place. Merges all PlacePiece objects in its object's subtree into a few meshes, on a background
// thread. The first frame waits for this thread, unless prepare() was called before and has returned true. Without
// graphics, no meshes are built.
//
//     [Surroundings] : PlaceGround soil=Forest
//       [Oak]  at=-5.6,0,4.4 : PlacePiece kind=Tree
class PlaceGround final : public Component, public Preparable {
public:
    SOIL soil = toEnum<SOIL>("Forest");
    float side = SoilSide; // length and width of the ground in metres
    float back = SoilSide; // limits how far the ground extends behind its middle, in metres
    Color tint{1, 1, 1, 1}; // multiplies the texture of the soil
    Color signs{1, 1, 1, 1}; // multiplies the colour of the symbols on monoliths; can change at any time
    // Greatest distance of the camera from the middle, in metres. Triangles that face away from all possible positions
    // of the camera are left out. 0: all triangles are built.
    float seenWithin = 0;

    // Sets a shader value in all materials of the ground and its pieces. Has no effect before the ground's first frame.
    void set(Name value, Vector4 to);
    void set(Name value, float to) { set(value, Vector4{to, 0, 0, 0}); }

    // Makes all pieces transparent that are nearer to the camera than the point. `share` is the share of their pixels
    // that vanish, from 0 to 1.
    void openTo(Vector3 point, float share);

    float heightAt(Vector3 point) const; // height of the soil in the world, at x and z of this point
    // Returns the height of the ground at x and z of this point, but at least 0, the height of floors. If several
    // places are loaded, the highest ground counts.
    static float highestAt(Vector3 place);
    // Returns `to` or, if a fighter has no room there, the nearest point towards `from` where he has room. Returns `to`
    // until measureFloors() was called, which takes some hundredths of a second.
    static Vector3 reachable(Vector3 from, Vector3 to);
    static void measureFloors();
    // Returns the lowest height for a camera at this place: any lower, a slope would cover the lower edge of the
    // picture. Hollows of the ground count as filled, since there can be water in them.
    static float lowestEye(Vector3 place);

    // Returns how many of the points are hidden from the eye by pieces. Grass hides nothing. Always 0 without graphics.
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
    std::shared_ptr<Merging> merging; // used only by the background thread until `work` is done
    Background work;
    size_t uploaded = 0; // number of merged meshes that are on the GPU
    std::vector<std::unique_ptr<Mesh>> meshes;
    std::vector<Ref<MeshRenderer>> parts;
    std::vector<Ref<MeshRenderer>> signsShown;
    std::shared_ptr<PlaceFloor> floor; // null until measureFloors()
    std::vector<Ref<MeshRenderer>> extras; // grass and beams of light, which the lowest quality leaves out
    bool isOpen = false;
};

// Gives the pieces below this object meshes of their own, which can be hidden without the rest of the place.
class PlacePart final : public Component {
public:
    Color signs{1, 1, 1, 1}; // colour of the symbols on these pieces, instead of PlaceGround::signs
};

} // namespace game
