#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/draw/Texture.h"

namespace engine {
class Material;
}

namespace game {

struct EnvironmentSettings {
    Color SpecularColor{0, 0, 0, 0};
    float SpecularIntensity = 0;
    Color RimColor{0, 0, 0, 0};
    float RimIntensity = 0;
    Color AmbientColor{0, 0, 0, 0};
    float AmbientIntensity = 1;
};

// Sets how a scene colours its units: with LightSettings in the light, with ShadowSettings where the light map is dark.
// Each scene has one EnvironmentScript, on the object "Environment".
class EnvironmentScript : public Component {
public:
    EnvironmentSettings LightSettings, ShadowSettings;
    Ref<Texture> LightMapTexture;
    Vector2 LightMapSize;
    bool UseLightMapAdvancedMode = false; // true: the light map moves over the ground
    Vector2 LightMapOffsetSpeed, LightMapTiling{1, 1};
    Vector2 LightMapOffset; // how far the light map has moved, modulo 1, since textures repeat

    static EnvironmentScript* Find(); // the scene's EnvironmentScript, or null

    void SetEnvironmentToGameObject(Object* object) const;
    void SetEnvironmentToMaterial(const std::vector<Material*>& materials) const;
    void ApplyAllObjects() const; // applies the settings to all heroes and monsters

    void onStarted() override;
    void onFrame() override;
};

} // namespace game
