#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

// Vertex attributes. Shaders declare them with IN and these names: position, normal, tangent, uv, uv2, vertexColor,
// joints (as floats), weights, extra, extra2.
enum class Attribute : uint8_t { Position, Normal, Tangent, Uv, Uv2, Color, Joints, Weights, Extra, Extra2 };

struct VertexPart {
    Attribute attribute;
    uint8_t count; // components, 1 to 4
    enum class Kind : uint8_t { Float, Share /* a byte as 0 to 1 */, Byte /* as 0 to 255 */, Short } kind = Kind::Float;
};

// Triangles, lines or points for the GPU. The data also stay in memory, to be uploaded again after a lost context.
class Geometry {
public:
    enum class Shape : uint8_t { Triangles, Strip, Lines, LineStrip, Points };

    explicit Geometry(std::vector<VertexPart> parts, Shape shape = Shape::Triangles, bool changesOften = false);
    ~Geometry();
    Geometry(const Geometry&) = delete;
    Geometry& operator=(const Geometry&) = delete;

    int stride() const { return stride_; } // bytes per vertex; its parts follow each other without gaps
    int vertexCount() const { return static_cast<int>(vertices.size()) / stride_; }
    int indexCount() const { return static_cast<int>(indices.size()); }

    void setVertices(const void* data, size_t count);
    template <class V>
    void setVertices(const std::vector<V>& list) {
        setVertices(list.data(), list.size());
    }
    // Returns the vertices, so that the caller can change single ones or all in place.
    template <class V>
    V* changeVertices() {
        verticesChanged = true;
        return reinterpret_cast<V*>(vertices.data());
    }
    void setVertexCount(int count) { vertices.resize(static_cast<size_t>(count * stride_)); }
    void setIndices(std::vector<uint32_t> list); // empty: vertices are drawn in order
    void useQuadIndices();                       // every four vertices are a quad, in order around it

private:
    friend class Device;
    struct OnGpu;
    std::vector<VertexPart> parts;
    Shape shape;
    bool changesOften;
    bool quads = false;
    int stride_ = 0;
    std::vector<uint8_t> vertices;
    std::vector<uint32_t> indices;
    bool verticesChanged = true, indicesChanged = true;
    std::unique_ptr<OnGpu> onGpu;
};

} // namespace engine
