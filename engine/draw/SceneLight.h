#pragma once

#include "engine/core/Component.h"

namespace engine {

// The light of a place. All light that reaches a point is added up and multiplies the colour of the material.
struct LightSettings {
    Vector3 towardsSun{-0.5f, 0.75f, -0.35f};
    Color sun{0.66f, 0.58f, 0.43f, 1};    // on sides that face it
    Color sky{0.56f, 0.60f, 0.66f, 1};    // everywhere, on sides that face up
    Color ground{0.43f, 0.40f, 0.39f, 1}; // everywhere, on sides that face down
    Color edge{1, 0.91f, 0.75f, 1};       // along the outlines of figures
    Color fill{0.16f, 0.16f, 0.15f, 1};   // on what faces the camera; figures only, it keeps their faces clear
    float brightness = 1;                 // multiplies sun, sky and ground
    Color zenith{0.66f, 0.72f, 0.69f, 1}, horizon{0.86f, 0.85f, 0.75f, 1}; // of the material "sky"
    Color fog{0.7f, 0.75f, 0.8f, 1};
    Color glow{0.7f, 0.75f, 0.8f, 1}; // of the fog towards the sun
    float fogFrom = 10, fogTo = 60;   // metres from the camera
    float mostFog = 0;                // 0..1: how much of distant things it hides; 0 switches it off
    float fogTop = 0;                 // metres above which it is thinner; 0: as thick everywhere
    float shadows = 0; // 0..1: how much sun the shadows of figures and other things below 6 m take away. They need a
        // second pass, so they are drawn only at the highest quality
};
LightSettings mix(const LightSettings& from, const LightSettings& to, float share);

// Sets the light for all materials whose shader is "lit" or builds on it. The component that was shown last counts. All
// fields may change at run time. To fade from one light to another:
//
//     static_cast<LightSettings&>(light) = mix(day, night, share);
class SceneLight final : public Component, public LightSettings {
public:
    static const LightSettings& current(); // what everything is drawn with now

    void onEnabled() override;
    void onDisabled() override;
};

} // namespace engine
