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

// The ground of a place, with all PlacePiece objects below its own merged into a few meshes. Another thread merges
// them. If prepare() was not called before, the first frame waits until that is done. Nothing is built without
// graphics.
//
//     [Surroundings] : PlaceGround soil=Forest
//       [Oak]  at=-5.6,0,4.4 : PlacePiece kind=Tree
class PlaceGround final : public Component, public Preparable {
public:
    SOIL soil = toEnum<SOIL>("Forest");
    float side = SoilSide; // length and width of the ground in metres
    float back = SoilSide; // the ground ends at most this many metres behind its middle, such as at a parapet
    Color tint{1, 1, 1, 1}; // multiplies the picture of the soil
    Color signs{1, 1, 1, 1}; // multiplies the colour of the signs on monoliths; can change at any time
    // Metres from the middle within which the camera stays. Triangles that face away from it everywhere there are left
    // out. 0: all are built.
    float seenWithin = 0;

    void set(Name value, Vector4 to); // sets a value of all its materials; does nothing before its first frame
    void set(Name value, float to) { set(value, Vector4{to, 0, 0, 0}); }

    // Lets the camera see through everything between it and the point, by a share from 0 to 1.
    void openTo(Vector3 point, float share);

    float heightAt(Vector3 point) const; // height of the soil at x and z of the point, in the world
    static float highestAt(Vector3 place); // height of the highest soil there, but at least 0, where floors lie
    // Returns where a fighter stops who is sent from one point of the world to another: before a piece instead of
    // inside it. Returns `to` until measureFloors() was called, which takes some hundredths of a second.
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
    std::shared_ptr<Merging> merging; // used only by the other thread until `work` is done
    Background work;
    size_t uploaded = 0; // merged meshes that are on the GPU
    std::vector<std::unique_ptr<Mesh>> meshes;
    std::vector<Ref<MeshRenderer>> parts;
    std::vector<Ref<MeshRenderer>> signsShown;
    std::shared_ptr<PlaceFloor> floor; // null until measureFloors()
    std::vector<Ref<MeshRenderer>> extras; // grass and beams of light, which the lowest quality leaves out
    bool isOpen = false;
};

// Gives the pieces below its object meshes of their own, so that they can be hidden without the rest of the place.
class PlacePart final : public Component {
public:
    Color signs{1, 1, 1, 1}; // for the signs on these pieces, instead of PlaceGround::signs
};

} // namespace game
