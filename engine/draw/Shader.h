#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Matrix.h"
#include "engine/core/Asset.h"
#include "engine/core/Name.h"

namespace engine {

// How a shader draws, set by its "#pragma" lines.
struct DrawState {
    enum class Blend : uint8_t { None, Mix, Add, Multiply }; // Mix expects premultiplied colours
    Blend blend = Blend::None;
    bool depthTest = true;
    bool depthWrite = true;
    enum class Cull : uint8_t { Back, Front, None };
    Cull cull = Cull::Back;
    int queue = 2000; // drawing order, see DrawList

    bool operator==(const DrawState&) const = default;
};

// A GPU program. One GLSL text holds the vertex and the fragment shader:
//
//     #pragma blend mix            (none, mix, add, multiply; the last three also set "queue 3000" and "depth test")
//     #pragma cull none            (the sides that are not drawn: back, front, none)
//     #pragma depth test           (write: tests and writes depth, the default; test: only tests it; none)
//     #pragma queue 3000
//     uniform vec4 _Color = vec4(1);          a value of the material, with its default
//     uniform sampler2D _MainTex;             white if the material sets no texture; or "= black", "= clear"
//     PASS vec2 place;                        passed from the vertex to the fragment shader
//     #ifdef VERTEX
//     IN vec3 position; IN vec2 uv;           see Attribute
//     void main() { place = uv; gl_Position = viewProjection * world * vec4(position, 1.0); }
//     #else
//     void main() { color = texture(_MainTex, place) * vec4(_Color.rgb * _Color.a, _Color.a); }
//     #endif
//
// Available without declaration: mat4 world, view, projection, viewProjection; vec3 cameraPlace; vec4 time (game time,
// real time, frame time, 0). Textures are premultiplied, colours of materials are not; the fragment shader writes a
// premultiplied color. "#pragma use NAME" inserts a piece registered with Shader::share, or the file shaders/NAME.part.
// Unknown pragmas and values are logged with their line. If a shader does not compile, this is logged once, and
// everything that uses it is drawn in plain grey.
class Shader : public Asset {
public:
    static constexpr const char* kind = "shader";

    Shader(std::string name, std::string text);
    ~Shader() override;

    struct Property {
        Name name;
        enum class Kind : uint8_t { Number, Vector, Matrix, Texture } kind;
        uint8_t parts = 1; // components of a vector
        int count = 1; // elements of an array
        Vector4 initial; // the declared default; for a texture, x is the brightness of its colour and y the alpha
    };
    const std::vector<Property>& properties() const { return properties_; }
    const Property* property(Name name) const;
    const DrawState& state() const { return state_; }

    static void share(std::string piece, std::string text);

private:
    friend class Device;
    struct OnGpu;
    void read(std::string_view text, std::string_view piece, int depth);
    void readLine(const std::string& line, int depth);
    std::string text_;
    std::vector<Property> properties_;
    DrawState state_;
    std::shared_ptr<OnGpu> onGpu_;
};

} // namespace engine
