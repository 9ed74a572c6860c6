#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Matrix.h"
#include "engine/core/Asset.h"
#include "engine/core/Name.h"

namespace engine {

// How a drawn pixel meets what is there, and when it is drawn among others.
struct DrawState {
    enum class Blend : uint8_t { None, Mix, Add, Multiply }; // Mix expects premultiplied colours
    Blend blend = Blend::None;
    bool depthTest = true;
    bool depthWrite = true;
    enum class Cull : uint8_t { Back, Front, None };
    Cull cull = Cull::Back;
    int queue = 2000; // see DrawList

    bool operator==(const DrawState&) const = default;
};

// A program for the graphics card, one GLSL text for both of its steps:
//
//     #pragma blend mix            (none, mix, add, multiply)
//     #pragma cull none            (back, front, none)
//     #pragma depth test           (test and write at first; test, write, none)
//     #pragma queue 3000
//     uniform vec4 _Color = vec4(1);          named values of a material, with what holds where it says nothing
//     uniform sampler2D _MainTex;             white at first; "= black" or "= clear" for another beginning
//     PASS vec2 place;                        from the vertex step to the fragment step
//     #ifdef VERTEX
//     IN vec3 position; IN vec2 uv;           see Attribute
//     void main() { place = uv; gl_Position = viewProjection * world * vec4(position, 1.0); }
//     #else
//     void main() { color = texture(_MainTex, place) * _Color; }
//     #endif
//
// These are there without a declaration: mat4 world, view, projection, viewProjection; vec3 cameraPlace; vec4 time
// (game time, real time, frame time, 0). Textures and colours come premultiplied; color is the fragment's, premultiplied
// too. "#pragma use NAME" puts in a piece that was registered with Shader::share. Declared values are known without
// graphics; a text that does not compile is logged once and shows the placeholder.
class Shader : public Asset {
public:
    static constexpr const char* kind = "shader";

    Shader(std::string name, std::string text);
    ~Shader() override;

    struct Property {
        Name name;
        enum class Kind : uint8_t { Number, Vector, Matrix, Texture } kind;
        uint8_t parts = 1; // of a vector
        int count = 1; // of an array
        Vector4 initial; // Texture: x is 1 for white, 0 for black, y its alpha
    };
    const std::vector<Property>& properties() const { return properties_; }
    const Property* property(Name name) const;
    const DrawState& state() const { return state_; }

    static void share(std::string piece, std::string text);

private:
    friend class Device;
    struct OnCard;
    std::string text_;
    std::vector<Property> properties_;
    DrawState state_;
    std::shared_ptr<OnCard> card_;
};

} // namespace engine
