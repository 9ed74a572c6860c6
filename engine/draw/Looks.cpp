// Built-in shaders, materials and meshes. Content files of the same names replace them.
//
//     lit       opaque, with the light of the scene (see SceneLight.h). The text `lit` below declares its values
//     place     for scenery: large meshes without bones, with colours in their vertices. Most light is per vertex
//     greenery  like place, but seen from both sides: for leaves and grass
//     sky       the sky, for the inside of a large ball
//     shaft     a beam of light, for a mesh of one quad
//     glass     like lit, but transparent by the alpha of texture and _Color
//     outline   draws the outline of a mesh, as an additional material of its renderer
//     shadow    a soft round spot on the ground; _Intensity is its darkness
//     petrified, frozen   like lit, but _Progress (0 to 1) changes the colours into those of stone or ice
//     dissolve  like lit, but vanishes in patches while _Value runs from 0 to 1
//     plain     a transparent picture, not affected by light
//     glow      like plain, but its colour is added to the background
//     halo      like glow, but fades near the surface behind it: for large lights that touch the ground. Other shaders
//               can do so with "#pragma use halo": they multiply their color by room(), which is 0 at that surface
//     dust, spark   for particles: like plain and glow, with a soft dot as texture
//
// Other shaders can use the texts below, too. "#pragma use lit" provides a vertex shader and two functions: skin()
// returns the colour without light, and lit(color) applies the light:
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

// Shader code for meshes with and without bones. stand() computes the position of a vertex, skin() the colour of a
// pixel without light. The fragment shader gets the position and normal in the world (spot, facing), the texture
// coordinates (place), and the product of the colours of vertex and material (tint).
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

// The light of the scene, see SceneLight.h. Shaders that use this text must declare `spot`, the world position of the
// point that is being drawn.
constexpr const char* light = R"(
uniform vec3 _TowardsSun = vec3(-0.5, 0.75, -0.35);
uniform vec4 _Sun = vec4(0.66, 0.58, 0.43, 1);
uniform vec4 _Sky = vec4(0.56, 0.60, 0.66, 1);
uniform vec4 _Ground = vec4(0.43, 0.40, 0.39, 1);
uniform vec4 _Edge = vec4(1.0, 0.91, 0.75, 1);
uniform vec4 _FillLight = vec4(0.16, 0.16, 0.15, 1);
uniform vec4 _Fog = vec4(1);
uniform vec4 _Glow = vec4(1);
uniform vec4 _FogRange = vec4(0); // fogFrom, 1 / (fogTo - fogFrom), mostFog, 1 / fogTop of LightSettings
uniform float _LampCount = 0;
uniform mat4 _Lamps[6]; // two lamps in each matrix, and two columns for each lamp: position and reach, then colour
uniform float _SunShadow = 0;
uniform sampler2D _SunMap;
uniform mat4 _ToSunMap;
vec3 lampLight(vec3 n) {
    vec3 sum = vec3(0.0);
    for (int i = 0; i < int(_LampCount); i++) {
        vec4 place = _Lamps[i / 2][i % 2 * 2], tint = _Lamps[i / 2][i % 2 * 2 + 1];
        vec3 to = place.xyz - spot;
        float far = length(to), near = max(1.0 - far / place.w, 0.0);
        sum += tint.rgb * near * near * clamp(0.65 * dot(n, to / max(far, 0.001)) + 0.35, 0.0, 1.0);
    }
    return sum;
}
vec3 skyLight(vec3 n) { return mix(_Ground.rgb, _Sky.rgb, n.y * 0.5 + 0.5); }
float sunSide(vec3 n) { return smoothstep(-0.1, 0.55, dot(n, normalize(_TowardsSun))); }
vec3 soft(vec3 seen) { // dims very bright colours, which would otherwise all become white
    vec3 squared = seen * seen, over = max(squared - 0.55, 0.0);
    return sqrt(squared - over + over / (1.0 + 1.6 * over));
}
vec4 fog() { // returns the colour of the fog and, as w, its opacity
    vec3 away = spot - cameraPlace;
    float towards = dot(normalize(away.xz + vec2(0.0001)), normalize(_TowardsSun.xz + vec2(0.0001))) * 0.5 + 0.5;
    towards = max(towards, 0.0); // rounding can make this negative, and pow() would then draw black spots
    float share = smoothstep(0.0, 1.0, (length(away) - _FogRange.x) * _FogRange.y) * _FogRange.z;
    share *= 1.0 - 0.65 * smoothstep(0.0, 1.0, spot.y * _FogRange.w);
    return vec4(mix(_Fog.rgb, _Glow.rgb, pow(towards, 6.0)), share);
}
#ifdef FRAGMENT
#ifdef SHADOWS
float onSunMap(vec2 at, float depth) {
    return step(depth, dot(texture(_SunMap, at).rgb, vec3(1.0, 1.0 / 255.0, 1.0 / 65025.0)));
}
float sunlit(vec3 n) { // 1 in the sun, 0 in a shadow; blended from four pixels of the shadow map
    vec3 at = (_ToSunMap * vec4(spot + n * 0.03, 1.0)).xyz * 0.5 + 0.5;
    if (any(greaterThan(abs(at.xy - 0.5), vec2(0.49)))) return 1.0;
    vec2 cell = at.xy * 1024.0 - 0.5, part = fract(cell), corner = (floor(cell) + 0.5) / 1024.0;
    float depth = at.z - 0.0008, step1 = 1.0 / 1024.0;
    return mix(mix(onSunMap(corner, depth), onSunMap(corner + vec2(step1, 0.0), depth), part.x),
               mix(onSunMap(corner + vec2(0.0, step1), depth), onSunMap(corner + vec2(step1), depth), part.x), part.y);
}
float visible(vec3 n) { return 1.0 - _SunShadow * (1.0 - sunlit(n)); }
#else
float visible(vec3 n) { return 1.0; }
#endif
#endif
)";

// The shader for characters and other things in the foreground. _LightMapTex is a map of the ground: at its dark
// places, _ShadowAmbient, _ShadowSpec and _ShadowRim replace _AmbientColor, _SpecColor and _RimColor.
constexpr const char* lit = R"(
#pragma use body
#pragma use light
uniform vec4 _AmbientColor = vec4(1);
uniform vec4 _SpecColor = vec4(1);
uniform vec4 _RimColor = vec4(1);
uniform vec4 _ShadowAmbient = vec4(0.62, 0.58, 0.72, 1);
uniform vec4 _ShadowSpec = vec4(0, 0, 0, 1);
uniform vec4 _ShadowRim = vec4(0.35, 0.35, 0.5, 1);
uniform float _Fill = 1;
uniform float _SpecPower = 24;
uniform float _SpecIntensity = 0.12;
uniform float _RimPower = 3;
uniform float _RimIntensity = 0.35;
uniform vec4 _MultiplyColor = vec4(1);
uniform vec4 _AdditiveColor = vec4(0);
uniform sampler2D _LightMapTex;
uniform vec4 _LightMapTex_Laid = vec4(1, 1, 0, 0);
uniform vec4 _LightMapSize = vec4(40, 40, 1, 1);
PASS vec3 lamps;
#ifdef VERTEX
void main() {
    stand();
    lamps = lampLight(facing);
}
#else
vec4 lit(vec4 base) {
    vec3 n = normalize(facing), eye = normalize(cameraPlace - spot), sun = normalize(_TowardsSun);
    vec2 onMap = spot.xz / max(_LightMapSize.xy, 0.001) + 0.5;
    float open = texture(_LightMapTex, onMap * _LightMapTex_Laid.xy + _LightMapTex_Laid.zw).r;
    vec3 ambient = mix(_ShadowAmbient.rgb, _AmbientColor.rgb, open);
    vec3 spec = mix(_ShadowSpec.rgb, _SpecColor.rgb, open);
    vec3 rim = mix(_ShadowRim.rgb, _RimColor.rgb, open);

    float day = sunSide(n);
    // Shadows take away at most 35 % of the sunlight, since the shadows of hats must not hide faces.
    if (day > 0.0) day *= mix(1.0, visible(n), 0.35);
    float front = clamp(dot(n, eye), 0.0, 1.0), aside = pow(1.0 - front, max(_RimPower, 0.01));
    vec3 sum = skyLight(n) + _Sun.rgb * day + lamps + _FillLight.rgb * _Fill * front;
    vec3 seen = base.rgb * sum * ambient;
    vec3 edge = (_Edge.rgb * (0.25 + 0.75 * clamp(dot(n, sun) + 0.4, 0.0, 1.0)) + lamps) * aside;
    float shine = pow(clamp(dot(n, normalize(sun + eye)), 0.0, 1.0), max(_SpecPower, 0.01)) * day;
    vec3 added = edge * edge * rim * _RimIntensity + _Sun.rgb * spec * shine * _SpecIntensity;
    seen = soft(sqrt(seen * seen + added * base.a));
    if (_FogRange.z > 0.0) {
        vec4 mist = fog();
        seen = mix(seen, mist.rgb * base.a, mist.a);
    }
    // _MultiplyColor tints by only 60 %: it lets heroes in danger pulse red, and their faces must stay visible.
    vec3 hue = _MultiplyColor.rgb;
    seen *= mix(hue, vec3(max(hue.r, max(hue.g, hue.b))), 0.4);
    // A flash makes a thing brighter in its own colours, so its shape stays visible. Only the strongest flash is white.
    vec3 flash = _AdditiveColor.rgb;
    seen += flash * (seen + flash) * max(base.a - seen, 0.0);
    return vec4(seen, base.a) * _MultiplyColor.a;
}
#endif
)";

// The shader for scenery: meshes without bones, with colours in their vertices. A vertex with an alpha below 1 shines
// by itself, even in fog.
constexpr const char* place = R"(
PASS vec3 spot;
PASS vec3 facing;
PASS vec2 place;
PASS vec3 tint;
PASS vec3 shade;
PASS vec3 sunny;
PASS vec4 mist;
uniform vec4 _Color = vec4(1); // also multiplies the fog
uniform float _RADIUS = 20;
uniform vec4 _CenterPosition = vec4(0);
uniform float _CenterAlpha = 2; // brightness outside of _RADIUS around _CenterPosition, from 2 (unchanged) to 0 (black)
uniform float _GrayValue = 0; // 1: nearly without colours
uniform float _TimerValue0 = 0; // 1: darker by 40 %
uniform sampler2D _MainTex;
#pragma use light
#ifdef VERTEX
IN vec3 position;
IN vec3 normal;
IN vec2 uv;
IN vec4 vertexColor;
void main() {
    spot = (world * vec4(position, 1.0)).xyz;
    facing = normalize(mat3(world) * normal);
    place = uv;
    tint = vertexColor.rgb;
    shade = mix(vec3(1.25), skyLight(facing) + lampLight(facing), vertexColor.a);
    sunny = _Sun.rgb * sunSide(facing) * vertexColor.a;
    mist = _FogRange.z > 0.0 ? fog() : vec4(0.0);
    mist.a *= 0.4 + 0.6 * vertexColor.a;
    gl_Position = viewProjection * vec4(spot, 1.0);
#ifdef OPENING
    stand = standing(uv);
#endif
}
#else
void main() {
#ifdef OPENING
    if (givesWay()) discard;
#endif
    vec3 sum = shade;
    if (sunny.r > 0.001) sum += sunny * visible(normalize(facing));
    vec3 seen = mix(soft(texture(_MainTex, place).rgb * tint * sum), mist.rgb, mist.a) * _Color.rgb;
    seen = mix(seen, vec3(dot(seen, vec3(0.3, 0.59, 0.11))), 0.8 * _GrayValue) * (1.0 - 0.4 * _TimerValue0);
    if (_CenterAlpha < 2.0) {
        float far = distance(spot.xz, _CenterPosition.xz) / max(_RADIUS, 0.01);
        seen *= mix(1.0, _CenterAlpha * 0.5, smoothstep(0.8, 2.2, far));
    }
    color = vec4(seen, 1.0);
}
#endif
)";

// Hides scenery that is nearer to the camera than the point _Seen. The uv of a vertex is the position of its tree or
// house on the ground, so that the whole tree or house vanishes. Shaders that discard pixels are slower, so "place" and
// "greenery" include this text only while something has to vanish.
constexpr const char* opening = R"(
#define OPENING
PASS vec2 stand;
uniform vec4 _Seen = vec4(0); // xyz: a point that scenery must not hide; w: share of the scenery's pixels that vanish
#ifdef VERTEX
vec2 standing(vec2 uv) { return (world * vec4(uv.x, 0.0, uv.y, 1.0)).xz; }
#else
bool givesWay() {
    vec2 sight = _Seen.xz - cameraPlace.xz;
    float before = length(sight) - dot(stand - cameraPlace.xz, normalize(sight));
    float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584))));
    return smoothstep(-0.9, -0.7, before) * _Seen.w > grain;
}
#endif
)";

// The sky, for the inside of a large ball. Its colour changes from the horizon to the zenith, with clouds and a glow
// around the sun. Below the horizon it has the colour of the fog, so that the edges of the ground are not seen.
constexpr const char* sky = R"(
#pragma cull none
#pragma queue 2400
PASS vec3 spot;
uniform vec4 _Color = vec4(1);
uniform vec3 _TowardsSun = vec3(-0.5, 0.75, -0.35);
uniform vec4 _Zenith = vec4(0.66, 0.72, 0.69, 1);
uniform vec4 _Horizon = vec4(0.86, 0.85, 0.75, 1);
uniform vec4 _Glow = vec4(0.96, 0.89, 0.75, 1);
uniform vec4 _Fog = vec4(1);
uniform vec4 _FogRange = vec4(0);
#ifdef VERTEX
IN vec3 position;
void main() {
    spot = (world * vec4(position, 1.0)).xyz;
    gl_Position = viewProjection * vec4(spot, 1.0);
    gl_Position.z = gl_Position.w * 0.99999;
}
#else
void main() {
    vec3 w = normalize(spot - cameraPlace), sun = normalize(_TowardsSun);
    float u = clamp(2.4 * w.y + 0.04, 0.0, 1.0), a = max(dot(w, sun), 0.0);
    float g = max(dot(normalize(w.xz + vec2(0.0001)), normalize(sun.xz + vec2(0.0001))) * 0.5 + 0.5, 0.0);
    vec3 seen = mix(_Horizon.rgb, _Zenith.rgb, sqrt(u));
    if (_FogRange.z > 0.0) seen = mix(seen, _Fog.rgb, clamp(-8.0 * w.y, 0.0, 1.0));
    seen = mix(seen, _Glow.rgb, pow(g, 6.0) * (1.0 - 0.75 * u));
    seen = mix(seen, _Glow.rgb, 0.75 * pow(a, 5.0));
    seen += _Glow.rgb * (0.25 * pow(a, 60.0) + smoothstep(0.9985, 0.9992, a));
    if (w.y > 0.0) {
        vec2 p = vec2(1.2 * w.x, 3.0 * w.z) / (w.y + 0.25);
        float c = 0.5 * sin(1.7 * p.x + sin(2.1 * p.y)) + 0.3 * sin(3.9 * p.x + 1.3 * p.y + 2.0) + 0.2 * sin(6.1 * p.y - 2.3 * p.x);
        seen = mix(seen, _Glow.rgb, 0.55 * smoothstep(0.15, 0.9, c) * smoothstep(0.0, 0.2, w.y));
    }
    color = vec4(seen * _Color.rgb, 1.0);
}
#endif
)";

// A beam of light on a quad.
constexpr const char* shaft = R"(
#pragma blend add
#pragma cull none
PASS vec2 place;
PASS vec4 tint;
uniform vec4 _Color = vec4(1);
#ifdef VERTEX
IN vec3 position;
IN vec2 uv;
IN vec4 vertexColor;
void main() {
    place = uv;
    tint = vertexColor * _Color;
    gl_Position = viewProjection * world * vec4(position, 1.0);
}
#else
void main() {
    float across = 1.0 - abs(place.x * 2.0 - 1.0);
    float along = smoothstep(0.0, 0.35, place.y) * (1.0 - smoothstep(0.6, 1.0, place.y));
    color = vec4(tint.rgb * across * across * along, 0.0);
}
#endif
)";

constexpr const char* withLight = "#pragma use lit\n#ifdef FRAGMENT\nvoid main() { color = lit(skin()); }\n#endif\n";

// Blends the colours of a thing into the single colour _CoverColor, by the share _Progress. Light and dark parts of its
// texture stay visible.
constexpr const char* covered = R"(
#pragma use lit
uniform float _Progress = 1;
uniform vec4 _CoverColor = vec4(0.66, 0.63, 0.58, 1);
#ifdef FRAGMENT
void main() {
    vec4 base = skin();
    float grey = dot(base.rgb, vec3(0.3, 0.59, 0.11));
    color = lit(vec4(mix(base.rgb, _CoverColor.rgb * (0.5 * base.a + 0.6 * grey), _Progress), base.a));
}
#endif
)";

// Removes random patches with glowing edges, more and more while _Value grows.
constexpr const char* dissolve = R"(
#pragma cull none
#pragma use lit
uniform float _Value = 0;
uniform vec4 _EdgeColor = vec4(1.0, 0.94, 0.78, 1);
#ifdef FRAGMENT
float chance(vec3 p) { return fract(sin(dot(p, vec3(12.9898, 78.233, 37.719))) * 43758.5453); }
float noise(vec3 p) {
    vec3 cell = floor(p), part = smoothstep(0.0, 1.0, p - cell);
    vec2 o = vec2(0.0, 1.0);
    vec4 low = vec4(chance(cell), chance(cell + o.yxx), chance(cell + o.xyx), chance(cell + o.yyx));
    vec4 high = vec4(chance(cell + o.xxy), chance(cell + o.yxy), chance(cell + o.xyy), chance(cell + o.yyy));
    vec4 flat4 = mix(low, high, part.z);
    return mix(mix(flat4.x, flat4.y, part.x), mix(flat4.z, flat4.w, part.x), part.y);
}
void main() { // a character vanishes from its feet upwards
    float left = noise(spot * 26.0) * 0.45 + 0.55 * clamp(spot.y * 0.8, 0.0, 1.0) - _Value;
    if (left < 0.0 && _Value > 0.0) discard;
    color = lit(skin());
    if (_Value > 0.0) color.rgb = mix(mix(color.rgb, _EdgeColor.rgb, 0.7), color.rgb, smoothstep(0.0, 0.15, left));
}
#endif
)";

constexpr const char* withoutLight =
    "#pragma use body\n#ifdef VERTEX\nvoid main() { stand(); }\n#else\nvoid main() { color = skin(); }\n#endif\n";

constexpr const char* halo = R"(
#pragma blend add
#pragma cull none
#pragma use body
uniform float _Near = 0.5;
uniform sampler2D _SceneDepth;
#ifdef VERTEX
void main() { stand(); }
#else
// Returns the depth in metres of the surface at a pixel. isFlat: the camera is orthographic.
float depthAt(ivec2 at, bool isFlat) {
    if (any(lessThan(at, ivec2(0))) || any(greaterThanEqual(at, textureSize(_SceneDepth, 0)))) return 1e6;
    float z = texelFetch(_SceneDepth, at, 0).r * 2.0 - 1.0;
    return isFlat ? (z - projection[3][2]) / projection[2][2] : projection[3][2] / (z - projection[2][2]);
}
vec3 point(vec2 ray, float z, bool isFlat) { return vec3(isFlat ? ray : ray * z, z); }
// Returns how much of the light to draw, 0..1: the light fades within _Near metres of the surface behind it.
float room() {
    if (textureSize(_SceneDepth, 0).x <= 1) return 1.0; // there is no depth texture
    bool isFlat = projection[2][3] == 0.0;
    ivec2 here = ivec2(gl_FragCoord.xy);
    vec3 own = (view * vec4(spot, 1.0)).xyz;
    vec2 ray = isFlat ? own.xy : own.xy / own.z, stepX = dFdx(ray), stepY = dFdy(ray);
    float z = depthAt(here, isFlat);
    float left = depthAt(here - ivec2(1, 0), isFlat), right = depthAt(here + ivec2(1, 0), isFlat);
    float lower = depthAt(here - ivec2(0, 1), isFlat), upper = depthAt(here + ivec2(0, 1), isFlat);
    vec3 behind = point(ray, z, isFlat);
    // Uses the neighbours with the most similar depth, since the others can belong to another object.
    vec3 across = abs(right - z) < abs(left - z) ? point(ray + stepX, right, isFlat) - behind : behind - point(ray - stepX, left, isFlat);
    vec3 up = abs(upper - z) < abs(lower - z) ? point(ray + stepY, upper, isFlat) - behind : behind - point(ray - stepY, lower, isFlat);
    vec3 outwards = normalize(cross(across, up));
    if (dot(outwards, behind) > 0.0) outwards = -outwards; // the normal must point towards the camera
    // For a floor, the light's height counts, since a low camera sees the floor far behind the light.
    float isFloor = smoothstep(0.8, 0.95, dot(outwards, view[1].xyz));
    float height = abs(dot(view[1].xyz, own - behind));
    return smoothstep(0.0, _Near, mix(z - own.z, height, isFloor));
}
#endif
)";

// The width of the outline, _Width, is a share of the picture's height and does not depend on the distance. The outline
// appears only where the background is at least _Behind metres further away, so there are few lines within a character.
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

// Provides the built-in files. Sources that are added later have precedence, so content can replace these files.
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
            {"shaders/place.glsl", place},
            {"shaders/greenery.glsl", std::string("#pragma cull none\n") + place},
            {"shaders/placeOpening.glsl", std::string("#pragma use opening\n") + place},
            {"shaders/greeneryOpening.glsl", std::string("#pragma cull none\n#pragma use opening\n") + place},
            {"shaders/sky.glsl", sky},
            {"shaders/shaft.glsl", shaft},
            {"shaders/glass.glsl", std::string("#pragma blend mix\n#pragma depth write\n") + withLight},
            {"shaders/outline.glsl", outline},
            {"shaders/shadow.glsl", shadow},
            {"shaders/covered.glsl", covered},
            {"shaders/dissolve.glsl", dissolve},
            {"shaders/plain.glsl", std::string("#pragma blend mix\n#pragma cull none\n") + withoutLight},
            {"shaders/glow.glsl", std::string("#pragma blend add\n#pragma cull none\n") + withoutLight},
            {"shaders/halo.glsl",
             "#pragma use halo\n#ifdef FRAGMENT\nvoid main() { color = skin() * room(); }\n#endif\n"},
            {"materials/halo.material", "shader=halo"},
            {"materials/lit.material", "shader=lit"},
            {"materials/place.material", "shader=place"},
            {"materials/greenery.material", "shader=greenery"},
            {"materials/sky.material", "shader=sky"},
            {"materials/shaft.material", "shader=shaft"},
            {"materials/glass.material", "shader=glass"},
            {"materials/outline.material", "shader=outline"},
            {"materials/shadow.material", "shader=shadow"},
            {"materials/petrified.material", "shader=covered"},
            {"materials/frozen.material",
             "shader=covered\n_CoverColor=0.62,0.85,1,1\n_RimIntensity=0.9\n_SpecIntensity=0.5"},
            {"materials/dissolve.material", "shader=dissolve"},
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
    Shader::share("light", light);
    Shader::share("lit", lit);
    Shader::share("halo", halo);
    Shader::share("opening", opening);
    content::add(std::make_shared<Looks>());
    return true;
}();

} // namespace
} // namespace engine
