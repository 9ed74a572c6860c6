/*
 * Compares the fill of hp_object in each late frame with the fill seen in the frame before. A
 * change starts the flash, the tip line and, after a loss, the shake. The shadow keeps the older
 * amount in shadowAmount, waits, and then shrinks to the present fill, where CatchUp ends the
 * process.
 */
#include "client/ui/parts/Widg_HP_Gage.h"

#include <cmath>

#include "client/presentation/ObjectShake.h"
#include "engine/core/Time.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/widgets/Set.h"

namespace game {

void Widg_HP_Gage::onStarted() {
    with(hp_light_object_mesh, [&](ObjectRenderer& mesh) { hpLightMaterial = mesh.ownMaterial(); });
    // UpdateLight multiplies this starting colour and not the current one, so the fading does not
    // build up from frame to frame.
    with(hpLightMaterial, [&](Material& material) { hpLightColor = material.color(); });
    shake = object().need<ObjectShake>();
    shake->isLocal = true;
}

void Widg_HP_Gage::Reset() {
    bLighting = false;
    setShown(hp_light_object, false);
    with(shake, [](ObjectShake& running) { running.Stop(); });
    CatchUp();
}

void Widg_HP_Gage::CatchUp() {
    startTime = gameTime();
    bOnProcess = false;
    if (hp_object) shadowAmount = oldParentGageAmount = hp_object->fill;
    setShown(shadow_tipLine_object, false);
    setFill(shadow_object, shadowAmount);
}

void Widg_HP_Gage::onLateFrame() {
    if (!hp_object) return;
    const float fill = hp_object->fill;
    const bool changed = fill != oldParentGageAmount;
    if (changed) StartEffects(fill);
    UpdateLight(fill);
    oldParentGageAmount = fill;
    // A further loss while bOnProcess is set does not restart the time; the shadow just heads for
    // the new fill.
    if (changed && !bOnProcess) startTime = gameTime(); // restarts the wait before the shadow shrinks
    else UpdateShadow(fill);
}

void Widg_HP_Gage::StartEffects(float fill) {
    const bool dead = fill <= 0;
    if (fill < oldParentGageAmount && isEnableShake && shake) {
        // With the default values, a fill of 0.5 gives 2 + 0.5 * 3 = 3.5.
        const float strength = shakeMinIntensity + (1 - fill) * (shakeIntensity - shakeMinIntensity);
        shake->Shake({1, 1, 1}, dead ? shakeDeadIntensity : strength, dead ? 1 : 0.5f);
    }
    setShown(tipLine_object, !dead);
    if (!dead) Place(tipLine_object, fill);
    setShown(hp_light_object, true);
    bLighting = true;
    startLightTime = gameTime();
}

void Widg_HP_Gage::UpdateLight(float fill) {
    if (!bLighting || !hp_light_object) return;
    Transform& place = hp_light_object->transform();
    place.setLocalScale({fill, place.localScale().y, place.localScale().z});
    const float left = 1 - static_cast<float>(gameTime() - startLightTime) / lighting_duration;
    bLighting = left > 0;
    if (!bLighting) return hp_light_object->hide();
    // The flash is brighter the less health is left: it begins at 0.25 for a full gauge and at 1
    // for an empty one.
    const float k = (1 - 0.75f * fill) * left;
    with(hpLightMaterial, [&](Material& light) { light.setColor(hpLightColor * Color{k, k, k, 1}); });
}

void Widg_HP_Gage::UpdateShadow(float fill) {
    // shadowAmount stays at the old amount while the shadow shrinks, so the shown fill is compared
    // too: from 1 down to 0.7, a rise to 0.8 is noticed only there.
    if (fill > shadowAmount || (shadow_object && shadow_object->fill < fill)) return Reset(); // the health has risen
    if (!bOnProcess) {
        if (fill == shadowAmount) return;
        if (fill > 0 && shadowAmount - fill < shadow_updateMinDelta) {
            if (gameTime() - startTime <= shadow_updateMinRate) return;
            // The start lies in the future, and shadow_updateRate is subtracted once more below.
            // With the default values, the shadow shrinks about 2 + 0.5 + 0.5 = 3 seconds after a
            // small loss.
            startTime = gameTime() + shadow_updateRate;
        }
        bOnProcess = true;
        setShown(shadow_tipLine_object, true);
    }
    const float s = static_cast<float>(gameTime() - startTime - shadow_updateRate) / shadow_duration;
    if (s >= 1) return CatchUp();
    // The root makes the shadow fast at first: from 1 to 0.6, a quarter of the time covers half
    // the way, to 0.8.
    const float shown = s > 0 ? shadowAmount + (fill - shadowAmount) * std::sqrt(s) : shadowAmount;
    setFill(shadow_object, shown);
    Place(shadow_tipLine_object, shown);
}

// Needs hp_object, which onLateFrame has checked.
void Widg_HP_Gage::Place(const Ref<Widget>& tip, float fill) {
    if (!tip) return;
    const Vector3 before = tip->transform().localPosition();
    // Measured from the middle of the gauge: with a width of 200, a fill of 0.75 ends at 50.
    const float end = (fill - 0.5f) * hp_object->extent().x;
    tip->transform().setLocalPosition({end - (tip->extent().x / 2 - 1), before.y, before.z});
}

REGISTER(Widg_HP_Gage, Component) {
    FIELDS(hp_object, shadow_object, tipLine_object, shadow_tipLine_object, hp_light_object, hp_light_object_mesh);
    FIELDS(lighting_duration, shadow_updateRate, shadow_duration, shadow_updateMinDelta, shadow_updateMinRate);
    FIELDS(isEnableShake, shakeIntensity, shakeDeadIntensity, shakeMinIntensity);
    OPERATIONS(Reset);
}

} // namespace game
