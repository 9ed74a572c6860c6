#pragma once

#include "engine/core/Component.h"

namespace engine {

// The light of a scene. All light that reaches a point is added up and multiplies the colour of the material.
struct LightSettings {
    Vector3 towardsSun{-0.5f, 0.75f, -0.35f};
    Color sun{0.66f, 0.58f, 0.43f, 1};    // light on sides that face the sun
    Color sky{0.56f, 0.60f, 0.66f, 1};    // ambient light on sides that face up
    Color ground{0.43f, 0.40f, 0.39f, 1}; // ambient light on sides that face down
    Color edge{1, 0.91f, 0.75f, 1};       // light along the outlines of characters
    Color fill{0.16f, 0.16f, 0.15f, 1};   // light from the camera onto characters, so that faces are easy to see
    float brightness = 1;                 // multiplies sun, sky and ground
    Color zenith{0.66f, 0.72f, 0.69f, 1}, horizon{0.86f, 0.85f, 0.75f, 1}; // colours of the material "sky"
    Color fog{0.7f, 0.75f, 0.8f, 1};
    Color glow{0.7f, 0.75f, 0.8f, 1}; // colour of the fog in the direction of the sun
    float fogFrom = 10, fogTo = 60;   // distances in metres at which the fog begins, and at which it is thickest
    float mostFog = 0;                // opacity of the fog at the distance fogTo, 0..1; 0: no fog
    float fogTop = 0;                 // height in metres above which the fog is thin; 0: equally thick everywhere
    // 0..1: how much sunlight the shadows of characters and other small things take away. Shadows are drawn only at the
    // highest quality, because they need an additional pass.
    float shadows = 0;
};
LightSettings mix(const LightSettings& from, const LightSettings& to, float share);

// Sets the light for all materials whose shader uses it, such as "lit", "place" and "sky". If several SceneLights are
// active, the one that became active last counts. All fields may change at run time. To fade from one light to another:
//
//     static_cast<LightSettings&>(light) = mix(day, night, share);
class SceneLight final : public Component, public LightSettings {
public:
    static const LightSettings& current(); // the light in use; the default values if no SceneLight is active

    void onEnabled() override;
    void onDisabled() override;
};

} // namespace engine
