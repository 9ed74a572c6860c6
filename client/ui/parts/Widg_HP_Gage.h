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

// Animates a health gauge when its owner changes the fill of `hp_object`. After a loss, the gauge flashes and shakes,
// and a "shadow" shows for a moment how much health was lost.
class Widg_HP_Gage : public Component {
public:
    // Set by the object's template. Only hp_object is required.
    Ref<Sprite> hp_object, shadow_object;
    Ref<Widget> tipLine_object, shadow_tipLine_object; // lines at the moving ends of hp_object and shadow_object
    Ref<Object> hp_light_object;                       // a flash; scaled along x to the share of health that is left
    Ref<ObjectRenderer> hp_light_object_mesh;
    float lighting_duration = 0.35f;

    float shadow_updateRate = 0.5f;      // seconds from a loss until the shadow begins to shrink
    float shadow_duration = 0.25f;       // seconds in which the shadow shrinks
    float shadow_updateMinDelta = 0.15f; // losses below this share of the gauge count as small
    float shadow_updateMinRate = 2;      // after a small loss, the shadow stays for at least this many seconds

    bool isEnableShake = false;
    float shakeIntensity = 5, shakeDeadIntensity = 10, shakeMinIntensity = 2;

    void Reset(); // ends all effects

    void onStarted() override;
    void onEnabled() override { Reset(); }
    void onLateFrame() override; // late in the frame, when the owner has already set the fill

private:
    void StartEffects(float fill);
    void UpdateLight(float fill);
    void UpdateShadow(float fill);
    void CatchUp();
    void Place(const Ref<Widget>& tip, float fill);

    float oldParentGageAmount = 0, shadowAmount = 0;
    double startTime = 0, startLightTime = 0;
    // bOnProcess: the shadow, which shows the lost health, is shrinking or will shrink soon.
    bool bLighting = false, bOnProcess = false;
    Ref<Material> hpLightMaterial;
    Color hpLightColor;
    Ref<ObjectShake> shake;
};

} // namespace game
