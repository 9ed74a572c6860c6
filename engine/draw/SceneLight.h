#pragma once

#include "engine/core/Component.h"

namespace engine {

// The light of a place. Colours of light multiply those of materials: 1 leaves them as they are.
struct LightSettings {
    Vector3 towardsSun{-0.45f, 0.8f, -0.4f};
    Color sun{1.12f, 1.08f, 1, 1};    // on sides that face it
    Color sky{0.82f, 0.80f, 0.90f, 1};    // in the shade, on sides that face up
    Color ground{0.66f, 0.58f, 0.70f, 1}; // in the shade, on sides that face down
    float brightness = 1;                 // multiplies these three; templates can only write colours up to 1
    Color fog{0.7f, 0.75f, 0.8f, 1};
    Color glow{0.7f, 0.75f, 0.8f, 1}; // of the fog towards the sun
    float fogFrom = 10, fogTo = 60;   // metres from the camera
    float mostFog = 0;                // 0..1: how much of distant things it hides; 0 switches it off
    float shadows = 0; // 0..1: how dark the shadows of figures and other things below 6 m are. They need a second pass,
        // so they are drawn only at the highest quality
};
LightSettings mix(const LightSettings& from, const LightSettings& to, float share);

// Sets the light for all materials whose shader is "lit" or builds on it. The component that was shown last counts. All
// fields may change at run time. To fade from one light to another:
//
//     static_cast<LightSettings&>(light) = mix(day, night, share);
class SceneLight final : public Component, public LightSettings {
public:
    void onEnabled() override;
    void onDisabled() override;
};

} // namespace engine
