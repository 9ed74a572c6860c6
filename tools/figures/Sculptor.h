#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/presentation/FacePainting.h"
#include "engine/draw/Mesh.h"

// The Sculptor builds the body of a figure from rounded pieces. All positions are those of the bind pose: the feet
// stand at y 0, the figure looks along +z, and its right hand is at +x.

struct Bone {
    std::string name;
    int parent;
    engine::Vector3 at;  // beginning of the bone, in the bind pose
    engine::Vector3 end; // vertices between `at` and `end` follow this bone
};

// A cross section of a tube.
struct Ring {
    engine::Vector3 at;
    float wide, deep = 0; // half of its width and depth; deep 0: as deep as wide
    float square = 2;     // its shape: 2 round, 4 nearly a box, 1 a diamond
};

class Sculptor {
public:
    std::vector<Bone> bones;
    std::vector<engine::Mesh::Vertex> vertices;
    std::vector<uint32_t> triangles;

    int bone(const std::string& name) const; // throws if there is none

    // Sets the colour strip and the bones for all pieces that are added from now on. Each vertex moves with the nearest
    // of these bones.
    void use(int color, std::vector<std::string> bones);
    float sharp = 50; // degrees: the surface is smooth where it bends less, and has an edge where it bends more

    // Adds a tube through these rings. Its ends are rounded unless they come to a point. `front` is the direction of
    // Ring::deep; more `steps` make a smoother curve.
    void tube(std::vector<Ring> rings, int sides = 10, engine::Vector3 front = {0, 0, 1}, int steps = 2);
    bool flatEnds = false;
    void ball(engine::Vector3 at, engine::Vector3 radius, int sides = 12, engine::Quaternion turned = {},
              float square = 2);
    // Returns a point of a surface. `along` runs from 0 in the first row to 1 in the last one, and `across` from 0 in
    // the first column to 1 in the last one.
    using Surface = std::function<engine::Vector3(float along, float across)>;
    void sheet(int rows, int columns, const Surface& at);
    float flatFace = 0.62f; // 0: the face is lit like the rest; 1: lit like a flat picture, without shadows
    // Adds a head that shows the painted face at its front. `centre`: the middle of the head; `half`: half its size.
    void face(int rows, int columns, const Surface& at, engine::Vector3 centre, engine::Vector3 half);

    static engine::Vector2 colorSpot(int color, float up); // a point of the texture; up: 0 dark, 1 light

    static constexpr int Picture = game::FigurePicture::Size, Face = game::FigurePicture::Face,
                         Strip = game::FigurePicture::Strip; // pixels

private:
    void surface(int rows, int columns, const Surface& at, bool paint);
    void finish(size_t firstVertex, size_t firstTriangle, bool paint);
    void follow(engine::Mesh::Vertex& vertex) const;
    int color = 0;
    std::vector<int> followed;
};
