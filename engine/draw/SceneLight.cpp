#include "engine/draw/SceneLight.h"

#include <algorithm>
#include <vector>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/Device.h"

namespace engine {
namespace {

constexpr size_t MostLamps = 8; // as many as the shader has room for

std::vector<SceneLight*> lights;
std::vector<Lamp*> lamps;

// Before a camera draws, all shaders get the light that it sees.
void setValues(const View& view, DrawList&) {
    static const LightSettings usual;
    const LightSettings& light = lights.empty() ? usual : *lights.back();
    ShaderValues& values = Device::sceneValues;
    values.set("_TowardsSun", light.towardsSun.normalized());
    values.set("_Sun", light.sun);
    values.set("_Sky", light.sky);
    values.set("_Ground", light.ground);
    values.set("_Fog", light.fog);
    values.set("_Glow", light.glow);
    values.set("_FogRange",
               Vector4{light.fogFrom, 1 / std::max(light.fogTo - light.fogFrom, 0.001f), light.mostFog, 0});

    static std::vector<Lamp*> lit;
    lit.clear();
    for (Lamp* lamp : lamps)
        if (lamp->strength() > 0 && lamp->reach > 0 && view.sees(lamp->transform().position(), lamp->reach))
            lit.push_back(lamp);
    auto far = [&](Lamp* lamp) { return distance(lamp->transform().position(), view.place); };
    if (lit.size() > MostLamps) {
        std::sort(lit.begin(), lit.end(), [&](Lamp* a, Lamp* b) { return far(a) < far(b); });
        lit.resize(MostLamps);
    }
    Matrix pairs[MostLamps / 2];
    for (size_t i = 0; i < lit.size(); i++) {
        Vector3 place = lit[i]->transform().position();
        float strength = lit[i]->strength();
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
    for (Color LightSettings::*color :
         {&LightSettings::sun, &LightSettings::sky, &LightSettings::ground, &LightSettings::fog, &LightSettings::glow})
        light.*color = mix(from.*color, to.*color, share);
    for (float LightSettings::*number : {&LightSettings::fogFrom, &LightSettings::fogTo, &LightSettings::mostFog})
        light.*number = mix(from.*number, to.*number, share);
    return light;
}

void SceneLight::onEnabled() { lights.push_back(this); }
void SceneLight::onDisabled() { std::erase(lights, this); }

void Lamp::onEnabled() {
    lamps.push_back(this);
    shownAt = gameTimeExact();
}
void Lamp::onDisabled() { std::erase(lamps, this); }

float Lamp::strength() const {
    if (flash <= 0) return 1;
    return 1 - clamp01(static_cast<float>(gameTimeExact() - shownAt) / flash);
}

REGISTER(SceneLight, Component) { FIELDS(towardsSun, sun, sky, ground, fog, glow, fogFrom, fogTo, mostFog); }
REGISTER(Lamp, Component) { FIELDS(color, reach, flash); }

} // namespace engine
