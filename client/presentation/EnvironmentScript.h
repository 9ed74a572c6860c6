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

// How a place colours the units in it: in its light, and where its light map is dark. One of each scene stands on the
// object "Environment".
class EnvironmentScript : public Component {
public:
    EnvironmentSettings LightSettings, ShadowSettings;
    Ref<Texture> LightMapTexture;
    Vector2 LightMapSize;
    bool UseLightMapAdvancedMode = false; // the light map moves
    Vector2 LightMapOffsetSpeed, LightMapTiling{1, 1};
    Vector2 LightMapOffset; // modulo 1, as textures repeat

    static EnvironmentScript* Find(); // of the scene, or null

    void SetEnvironmentToGameObject(Object* object) const;
    void SetEnvironmentToMaterial(const std::vector<Material*>& materials) const;
    void ApplyAllObjects() const; // heroes, then monsters

    void onStarted() override;
    void onFrame() override;
};

} // namespace game
