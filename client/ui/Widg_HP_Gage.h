#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class Material;
class ObjectRenderer;
class Sprite;
class Widget;
} // namespace engine

namespace game {

class ObjectShake;

// Makes a health gauge lively. Its owner only sets the fill of the health sprite: a flash and a shake answer
// at once, and a shadow shows for a while how much was lost.
class Widg_HP_Gage : public Component {
public:
    // Filled by templates; all but hp_object may be missing.
    Ref<Sprite> hp_object, shadow_object;
    Ref<Widget> tipLine_object, shadow_tipLine_object; // mark where they end
    Ref<Object> hp_light_object;                       // starts at the left end, and its x scale is the fill
    Ref<ObjectRenderer> hp_light_object_mesh;
    float lighting_duration = 0.35f;

    float shadow_updateRate = 0.5f;      // seconds until the shadow follows,
    float shadow_duration = 0.25f;       // and that it takes
    float shadow_updateMinDelta = 0.15f; // smaller losses have to wait
    float shadow_updateMinRate = 2;      // so many seconds more

    bool isEnableShake = false;
    float shakeIntensity = 5, shakeDeadIntensity = 10, shakeMinIntensity = 2;

    void Reset(); // as it stands, without any effects

    void onStarted() override;
    void onEnabled() override { Reset(); }
    void onLateFrame() override; // its owner has set the fill by then

private:
    void Answer(float fill);
    void UpdateLight(float fill);
    void UpdateShadow(float fill);
    void CatchUp();
    void Place(const Ref<Widget>& tip, float fill);

    float oldParentGageAmount = 0, shadowAmount = 0;
    double startTime = 0, startLightTime = 0;
    bool bLighting = false, bOnProcess = false; // the shadow moves
    Ref<Material> hpLightMaterial;
    Color hpLightColor;
    Ref<ObjectShake> shake;
};

} // namespace game
