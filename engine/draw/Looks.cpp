// What things of the world look like unless content says otherwise: shaders, materials and meshes that are always there.
//
//     lit       solid, in warm light; its values are below
//     glass     the same and see-through, with _Color's alpha
//     outline   a second material on the same renderer: a rim around it
//     shadow    a soft round spot for the ground, as dark as _Intensity says
//     plain     a picture without light, see-through; glow adds to what is behind it
//     dust      plain soft dots, and spark glowing ones: for particles
//
// Shaders of content build on the same pieces. "#pragma use lit" brings the vertex step, the values of light, and
// skin(), the colour before any light, and lit(color), which puts it into the light:
//
//     #pragma use lit
//     uniform float _Progress;
//     #ifdef FRAGMENT
//     void main() { color = lit(mix(skin(), vec4(0.5, 0.5, 0.52, 1.0), _Progress)); }
//     #endif
#include <cmath>
#include <map>

#include "engine/draw/Image.h"
#include "engine/draw/Shader.h"
#include "engine/store/Content.h"

namespace engine {
namespace {

// The place in the world, for things with and without bones.
constexpr const char* body = R"(
uniform vec4 _Color = vec4(1);
uniform sampler2D _MainTex;
uniform vec4 _MainTex_Laid = vec4(1, 1, 0, 0);
PASS vec3 spot;
PASS vec3 facing;
PASS vec2 place;
PASS vec4 tint;
#ifdef VERTEX
uniform mat4 bones[64];
IN vec3 position;
IN vec3 normal;
IN vec2 uv;
IN vec4 vertexColor;
IN vec4 joints;
IN vec4 weights;
mat4 carrier() {
    float sum = weights.x + weights.y + weights.z + weights.w;
    if (sum < 0.01) return world;
    return (bones[int(joints.x)] * weights.x + bones[int(joints.y)] * weights.y +
            bones[int(joints.z)] * weights.z + bones[int(joints.w)] * weights.w) / sum;
}
void stand() {
    mat4 by = carrier();
    spot = (by * vec4(position, 1.0)).xyz;
    facing = normalize(mat3(by) * normal);
    place = uv * _MainTex_Laid.xy + _MainTex_Laid.zw;
    tint = vec4(vertexColor.rgb * vertexColor.a, vertexColor.a) * vec4(_Color.rgb * _Color.a, _Color.a);
    gl_Position = viewProjection * vec4(spot, 1.0);
}
#else
vec4 skin() { return texture(_MainTex, place) * tint; }
#endif
)";

// One warm sun from the upper left in front, a soft step from light to shade, shade that leans to violet, and a rim.
// Where the light map is dark the three colours for shadow hold.
constexpr const char* lit = R"(
#pragma use body
uniform vec4 _AmbientColor = vec4(1.0, 0.97, 0.92, 1);
uniform vec4 _SpecColor = vec4(1.0, 0.95, 0.85, 1);
uniform vec4 _RimColor = vec4(1.0, 0.9, 0.75, 1);
uniform vec4 _ShadowAmbient = vec4(0.62, 0.58, 0.72, 1);
uniform vec4 _ShadowSpec = vec4(0, 0, 0, 1);
uniform vec4 _ShadowRim = vec4(0.35, 0.35, 0.5, 1);
uniform float _SpecPower = 24;
uniform float _SpecIntensity = 0.12;
uniform float _RimPower = 3;
uniform float _RimIntensity = 0.35;
uniform vec4 _MultiplyColor = vec4(1);
uniform vec4 _AdditiveColor = vec4(0);
uniform sampler2D _LightMapTex;
uniform vec4 _LightMapTex_Laid = vec4(1, 1, 0, 0);
uniform vec4 _LightMapSize = vec4(40, 40, 1, 1);
#ifdef VERTEX
void main() { stand(); }
#else
vec4 lit(vec4 base) {
    vec3 n = normalize(facing), eye = normalize(cameraPlace - spot), sun = normalize(vec3(-0.45, 0.8, -0.4));
    vec2 onMap = spot.xz / max(_LightMapSize.xy, 0.001) + 0.5;
    float open = texture(_LightMapTex, onMap * _LightMapTex_Laid.xy + _LightMapTex_Laid.zw).r;
    vec3 ambient = mix(_ShadowAmbient.rgb, _AmbientColor.rgb, open);
    vec3 spec = mix(_ShadowSpec.rgb, _SpecColor.rgb, open);
    vec3 rim = mix(_ShadowRim.rgb, _RimColor.rgb, open);

    float towards = dot(n, sun) * 0.5 + 0.5;
    float day = smoothstep(0.32, 0.72, towards) * open;
    vec3 shade = mix(vec3(0.66, 0.58, 0.70), vec3(0.82, 0.80, 0.90), n.y * 0.5 + 0.5);
    vec3 light = mix(shade, vec3(1.12, 1.08, 1.0), day) * ambient;
    float edge = pow(1.0 - clamp(dot(n, eye), 0.0, 1.0), max(_RimPower, 0.01)) * (0.35 + 0.65 * clamp(n.y + 0.4, 0.0, 1.0)) * (1.0 - 0.7 * n.y * n.y);
    float shine = pow(clamp(dot(n, normalize(sun + eye)), 0.0, 1.0), max(_SpecPower, 0.01)) * day;
    vec3 seen = base.rgb * light + (rim * edge * _RimIntensity + spec * shine * _SpecIntensity) * base.a;
    return vec4(seen * _MultiplyColor.rgb + _AdditiveColor.rgb * base.a, base.a) * vec4(vec3(_MultiplyColor.a), _MultiplyColor.a);
}
#endif
)";

constexpr const char* withLight = "#pragma use lit\n#ifdef FRAGMENT\nvoid main() { color = lit(skin()); }\n#endif\n";
constexpr const char* withoutLight =
    "#pragma use body\n#ifdef VERTEX\nvoid main() { stand(); }\n#else\nvoid main() { color = skin(); }\n#endif\n";

// As wide wherever it stands, in shares of the picture's height. _Behind hides the lines within the figure: so many
// metres must lie between two of its parts for one.
constexpr const char* outline = R"(
#pragma cull front
#pragma use body
uniform float _Width = 0.004;
uniform float _Behind = 0.08;
uniform vec4 _OutlineColor = vec4(0.20, 0.13, 0.16, 1);
#ifdef VERTEX
void main() {
    stand();
    vec4 behind = viewProjection * vec4(spot + vec3(view[0][2], view[1][2], view[2][2]) * _Behind, 1.0);
    gl_Position.z = behind.z / behind.w * gl_Position.w;
    vec4 along = viewProjection * vec4(facing, 0.0);
    vec2 aside = along.xy * vec2(projection[1][1] / projection[0][0], 1.0);
    float far = length(aside);
    if (far > 0.0001) gl_Position.xy += aside / far * vec2(projection[0][0] / projection[1][1], 1.0) * _Width * 2.0 * gl_Position.w;
}
#else
void main() { color = vec4(_OutlineColor.rgb * _OutlineColor.a, _OutlineColor.a); }
#endif
)";

constexpr const char* shadow = R"(
#pragma blend mix
#pragma queue 2600
#pragma cull none
#pragma use body
uniform float _Intensity = 1;
#ifdef VERTEX
void main() { stand(); }
#else
void main() {
    float far = length(place - 0.5) * 2.0;
    float dark = (1.0 - smoothstep(0.15, 1.0, far)) * 0.55 * _Intensity;
    color = vec4(vec3(0.13, 0.07, 0.16) * dark, dark) * skin();
}
#endif
)";

std::string dot() {
    constexpr int size = 64;
    Image image(size, size, {1, 1, 1, 0});
    for (int y = 0; y < size; y++)
        for (int x = 0; x < size; x++) {
            float far = std::hypot(static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f) / 31;
            float cover = far < 1 ? (1 - far) * (1 - far) * (1 + 2 * far) : 0;
            image.at(x, y)[3] = static_cast<uint8_t>(std::lround(cover * 255));
        }
    return image.png();
}

// Lies under everything that content brings.
class Looks final : public ContentSource {
public:
    std::optional<std::string> read(const std::string& path) const override {
        auto at = texts().find(path);
        return at == texts().end() ? std::nullopt : std::optional(at->second);
    }
    std::vector<std::string> paths() const override {
        std::vector<std::string> all;
        for (auto& [path, text] : texts()) all.push_back(path);
        return all;
    }

private:
    static const std::map<std::string, std::string>& texts() {
        static const auto* all = new std::map<std::string, std::string>{
            {"shaders/lit.glsl", withLight},
            {"shaders/glass.glsl", std::string("#pragma blend mix\n#pragma depth write\n") + withLight},
            {"shaders/outline.glsl", outline},
            {"shaders/shadow.glsl", shadow},
            {"shaders/plain.glsl", std::string("#pragma blend mix\n#pragma cull none\n") + withoutLight},
            {"shaders/glow.glsl", std::string("#pragma blend add\n#pragma cull none\n") + withoutLight},
            {"materials/lit.material", "shader=lit"},
            {"materials/glass.material", "shader=glass"},
            {"materials/outline.material", "shader=outline"},
            {"materials/shadow.material", "shader=shadow"},
            {"materials/plain.material", "shader=plain"},
            {"materials/glow.material", "shader=glow"},
            {"materials/dust.material", "shader=plain\n_MainTex=dot"},
            {"materials/spark.material", "shader=glow\n_MainTex=dot"},
            {"pictures/dot.png", dot()},
            {"meshes/square.mesh", "square"},
            {"meshes/cube.mesh", "cube"},
            {"meshes/ball.mesh", "ball"},
            {"meshes/tube.mesh", "tube"},
            {"meshes/disc.mesh", "disc"},
        };
        return *all;
    }
};

[[maybe_unused]] const bool enlisted = [] {
    Shader::share("body", body);
    Shader::share("lit", lit);
    content::add(std::make_shared<Looks>());
    return true;
}();

} // namespace
} // namespace engine
