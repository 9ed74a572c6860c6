#include "engine/draw/SceneLight.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Device.h"
#include "engine/draw/Flashes.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Lamp.h"
#include "engine/draw/MeshDrawing.h"

namespace engine {
namespace {

constexpr size_t MostLamps = 12; // the shaders have room for twelve, see _Lamps in Looks.cpp

std::vector<SceneLight*> lights;

// ---- Shadows of the sun ----

// Side in metres of the square in which shadows are drawn, around the point at which the camera looks.
constexpr float MapSide = 16;
constexpr float MapDepth = 40;

// Returns the material that draws the shadow map. A pixel's colour stores its distance from the sun with 24 bits.
const Material& distanceOnly() {
    static auto* shader = new Shader("sun map", R"(
        #pragma cull none
        #pragma use body
        #ifdef VERTEX
        void main() { stand(); }
        #else
        void main() {
            vec3 parts = fract(gl_FragCoord.z * vec3(1.0, 255.0, 65025.0));
            color = vec4(parts - vec3(parts.yz / 255.0, 0.0), 1.0);
        }
        #endif
    )");
    static auto* material = new Material("sun map", *shader);
    return *material;
}

bool castsShadow(ObjectRenderer& renderer, const View& view) {
    const Material* material = renderer.material();
    if (!renderer.runs() || !material || material->queue() >= 2500 || !view.sees(renderer.object().layer()))
        return false;
    if (renderer.shadow != ObjectRenderer::Shadow::BySize) return renderer.shadow == ObjectRenderer::Shadow::Always;
    Vector3 size = renderer.drawnBounds().size();
    return size.y > 0.05f && std::max({size.x, size.y, size.z}) < 6;
}

bool isOnMap(const Box& bounds, const Matrix& toMap) {
    const Vector3 centre = toMap.point(bounds.centre());
    constexpr float margin = 1;
    const float reach = MapSide / 2 + bounds.size().length() / 2 + margin;
    return std::abs(centre.x) < reach && std::abs(centre.y) < reach;
}

void drawSunMap(const View& view, const LightSettings& light) {
    static RenderTexture& map = *[] {
        auto* texture = new RenderTexture("sun map", 1024, 1024);
        texture->setSampling({.smooth = false, .mipmaps = false});
        return texture;
    }();
    ShaderValues& values = Device::sceneValues;
    bool wanted = light.shadows > 0 && light.towardsSun.y > 0.05f && Graphics::quality() == Graphics::highestQuality &&
                  view.camera && !view.camera->orthographic;
    values.set("_SunShadow", wanted ? light.shadows : 0.0f);
    if (!wanted) return;

    // The centre of the shadow map is where the camera looks at the ground, but at most 10 m away. It moves in whole
    // pixels of the map; otherwise the edges of shadows would flicker.
    Vector3 ahead = view.camera->transform().forward();
    float far = ahead.y < -0.01f ? std::min(view.place.y / -ahead.y, 10.0f) : 10;
    Vector3 centre = view.place + ahead * far;
    Quaternion turn = Quaternion::looking(-light.towardsSun);
    Vector3 inMap = turn.inverse() * centre;
    constexpr float pixel = MapSide / 1024;
    inMap.x = std::round(inMap.x / pixel) * pixel;
    inMap.y = std::round(inMap.y / pixel) * pixel;

    View from;
    from.view = Matrix::placed(-inMap, turn.inverse(), Vector3::one());
    from.projection.at(0, 0) = from.projection.at(1, 1) = 2 / MapSide;
    from.projection.at(2, 2) = 2 / MapDepth;
    from.viewProjection = from.projection * from.view;
    from.width = from.height = 1024;
    values.set("_SunMap", static_cast<const Texture*>(nullptr)); // shaders must not read the map while it is drawn
    const double start = Device::workTime();
    Device::beginTexture(map, {1, 1, 1, 1});
    for (ObjectRenderer* renderer : ObjectRenderer::shown())
        if (auto* mesh = detail::as<MeshDrawing>(*renderer);
            mesh && castsShadow(*mesh, view) && isOnMap(mesh->drawnBounds(), from.view))
            mesh->drawWith(distanceOnly(), from);
    Device::shadowMapTime += Device::workTime() - start;
    values.set("_SunMap", &map);
    values.set("_ToSunMap", &from.viewProjection, 1);
}

// ---- Values for all shaders ----

// Gives the light of the scene to all shaders. Called before each camera draws.
void setValues(const View& view, DrawList&) {
    const LightSettings& light = SceneLight::current();
    ShaderValues& values = Device::sceneValues;
    const Color bright{light.brightness, light.brightness, light.brightness, 1};
    values.set("_TowardsSun", light.towardsSun.normalized());
    values.set("_Sun", light.sun * bright);
    values.set("_Sky", light.sky * bright);
    values.set("_Ground", light.ground * bright);
    values.set("_Edge", light.edge);
    values.set("_FillLight", light.fill);
    values.set("_Zenith", light.zenith);
    values.set("_Horizon", light.horizon);
    values.set("_Fog", light.fog);
    values.set("_Glow", light.glow);
    drawSunMap(view, light);
    values.set("_FogRange", Vector4{light.fogFrom, 1 / std::max(light.fogTo - light.fogFrom, 0.001f), light.mostFog,
                                    light.fogTop > 0 ? 1 / light.fogTop : 0});

    static std::vector<Lamp*> lit;
    lit.clear();
    for (Lamp* lamp : Lamp::shown())
        if (lamp->strength() > 0 && lamp->reach > 0 && view.sees(lamp->transform().position(), lamp->reach))
            lit.push_back(lamp);
    // Lasting lamps come first. Otherwise torches would go out whenever many hits flash at once.
    if (lit.size() > MostLamps) {
        const auto rank = [&](Lamp* lamp) {
            return std::pair(lamp->flash > 0, distance(lamp->transform().position(), view.place));
        };
        std::ranges::sort(lit, {}, rank);
        lit.resize(MostLamps);
    }
    float flashing = 0;
    for (Lamp* lamp : lit)
        if (lamp->flash > 0) flashing += lamp->strength() * lamp->intensity;
    const float most = 3 * Flashes::share(), dimmed = flashing > most ? most / flashing : 1;
    Matrix pairs[MostLamps / 2];
    for (size_t i = 0; i < lit.size(); i++) {
        Vector3 place = lit[i]->transform().position();
        float strength = lit[i]->strength() * lit[i]->intensity * (lit[i]->flash > 0 ? dimmed : 1);
        const float parts[] = {place.x,
                               place.y,
                               place.z,
                               lit[i]->reach,
                               lit[i]->color.r * strength,
                               lit[i]->color.g * strength,
                               lit[i]->color.b * strength,
                               0};
        std::copy(std::begin(parts), std::end(parts), pairs[i / 2].m + i % 2 * 8);
    }
    values.set("_Lamps", pairs, MostLamps / 2);
    values.set("_LampCount", static_cast<float>(lit.size()));
}

[[maybe_unused]] const int enlisted = Renderer::addSource(setValues);

} // namespace

LightSettings mix(const LightSettings& from, const LightSettings& to, float share) {
    LightSettings light;
    light.towardsSun = mix(from.towardsSun, to.towardsSun, share);
    for (Color LightSettings::* color :
         {&LightSettings::sun, &LightSettings::sky, &LightSettings::ground, &LightSettings::edge, &LightSettings::fill,
          &LightSettings::zenith, &LightSettings::horizon, &LightSettings::fog, &LightSettings::glow})
        light.*color = mix(from.*color, to.*color, share);
    for (float LightSettings::* number : {&LightSettings::brightness, &LightSettings::fogFrom, &LightSettings::fogTo,
                                          &LightSettings::mostFog, &LightSettings::fogTop, &LightSettings::shadows})
        light.*number = mix(from.*number, to.*number, share);
    return light;
}

const LightSettings& SceneLight::current() {
    static const LightSettings usual;
    return lights.empty() ? usual : *lights.back();
}
void SceneLight::onEnabled() { lights.push_back(this); }
void SceneLight::onDisabled() { std::erase(lights, this); }

REGISTER(SceneLight, Component) {
    FIELDS(towardsSun, sun, sky, ground, edge, fill, brightness, zenith, horizon, fog, glow, fogFrom, fogTo, mostFog,
           fogTop, shadows);
}

} // namespace engine
