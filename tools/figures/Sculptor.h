#pragma once

#include <functional>
#include <string>
#include <vector>

#include "client/presentation/FacePainting.h"
#include "engine/draw/Mesh.h"

// Builds the body of a figure from rounded pieces. All places are those of the figure as it stands at rest: feet at
// y 0, looking along +z, its right hand at +x.

struct Bone {
    std::string name;
    int parent;
    engine::Vector3 at;  // in the figure
    engine::Vector3 end; // what lies between follows it
};

// A place along a piece and how thick it is there.
struct Ring {
    engine::Vector3 at;
    float wide, deep = 0; // half of it; deep 0: round
    float square = 2;     // 2 round, 4 nearly a box, 1 a diamond
};

class Sculptor {
public:
    std::vector<Bone> bones;
    std::vector<engine::Mesh::Vertex> vertices;
    std::vector<uint32_t> triangles;

    int bone(const std::string& name) const; // raises when there is none

    // What follows is painted with a colour of the palette and hangs on these bones: each place on the nearest ones.
    void use(int color, std::vector<std::string> bones);
    float sharp = 50; // edges that turn more than these degrees stay edges

    // A body around a line. Its ends are rounded unless they come to a point; front tells where "deep" points.
    void tube(std::vector<Ring> rings, int sides = 10, engine::Vector3 front = {0, 0, 1}, int steps = 2);
    bool flatEnds = false; // of tubes
    void ball(engine::Vector3 at, engine::Vector3 radius, int sides = 12, engine::Quaternion turned = {},
              float square = 2);
    // Any surface: rows by columns of places. Columns that close meet at their ends.
    using Surface = std::function<engine::Vector3(float along, float across)>;
    void sheet(int rows, int columns, const Surface& at);
    // The same with the face painted on: it lies on the head from the front.
    float flatFace = 0.62f; // 0: lit like the rest
    void face(int rows, int columns, const Surface& at, engine::Vector3 centre, engine::Vector3 half);

    static engine::Vector2 colorSpot(int color, float up); // in the texture, up 0 to 1

    static constexpr int Picture = game::FigurePicture::Size, Face = game::FigurePicture::Face,
                         Strip = game::FigurePicture::Strip; // pixels

private:
    void surface(int rows, int columns, const Surface& at, bool paint);
    void finish(size_t firstVertex, size_t firstTriangle, bool paint);
    void follow(engine::Mesh::Vertex& vertex) const;
    int color = 0;
    std::vector<int> followed;
};
