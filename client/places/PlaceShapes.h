#pragma once

#include <functional>
#include <numbers>
#include <vector>

#include "client/Game.h"
#include "engine/base/Random.h"
#include "engine/draw/Mesh.h"

// Meshes of coloured vertices, from which the scenery of a place is built.
namespace game {

constexpr float pi = std::numbers::pi_v<float>;

// Returns the point at the horizontal distance `far` from 0,0,0 and at the height `up`. 0 degrees lead away from the
// camera, 90 to the right.
Vector3 aside(float degrees, float far, float up = 0);
float noise(float x, float z); // 0..1, random at whole numbers and smooth between them
float cloud(float x, float z); // three layers of noise, coarse to fine
float smooth(float from, float to, float value); // 0 at `from`, 1 at `to`, smooth between them
Color tinted(const char* hex);
Color mixed(Color from, Color to, float share);  // the share is clamped to 0..1
Color dimmed(Color color, float by);

class PlaceShapes {
public:
    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> triangles;
    Random random{1};

    float around(float far) { return random.range(-far, far); }
    float between(float from, float to) { return random.range(from, to); }

    // Sets the colours of the shapes that are added next: `low` at their lowest point, `high` at their highest. The
    // brightness of their vertices varies at random by the share `variety`.
    void paint(Color low, Color high, float variety = 0) { low_ = low, high_ = high, variety_ = variety; }
    void paint(const char* low, const char* high, float variety = 0) { paint(tinted(low), tinted(high), variety); }

    struct Ring {
        float radius;
        Vector3 at;
    };
    using Surface = std::function<Vector3(float along, float across)>; // both parameters are 0..1
    void sheet(int rows, int columns, const Surface& at, bool hard = false);
    void ball(Vector3 at, Vector3 radius, int sides = 10, float square = 2, Quaternion turn = {}, bool hard = false);
    void tube(const std::vector<Ring>& rings, int sides = 8, bool hard = false); // horizontal rings and closed ends
    void branch(const std::vector<Ring>& rings, int sides = 8); // a tube that can bend; open at both ends
    void box(Vector3 at, Vector3 half, Quaternion turn = {});
    // `root` is the colour of a and b, `tip` that of c.
    void triangle(Vector3 a, Vector3 b, Vector3 c, Vector3 normal, Color root, Color tip);

    // The functions with the parameter `from` change all vertices that were added since here() returned this index.
    size_t here() const { return vertices.size(); }
    void dent(size_t from, float depth, float fineness); // makes surfaces uneven, but leaves the normals as they are
    void shade(size_t from, Color by); // multiplies the colours; an alpha below 1 makes the shapes glow
    void grow(size_t from, Color moss, float share); // mixes this colour into surfaces that face upwards
    void lay(size_t from, Vector3 at, Quaternion turn, Vector3 scale);

    void fill(Mesh& mesh) const { mesh.set(vertices, triangles); }

private:
    void finish(size_t firstVertex, size_t firstTriangle, bool hard);
    Color low_, high_;
    float variety_ = 0;
};

} // namespace game
