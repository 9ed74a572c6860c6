#include "client/presentation/parts/MaterialTimer.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

Materials MaterialTimer::MaterialsOf(Object& object) {
    Materials all = firstMaterials(object, true);
    if (auto* own = object.component<ObjectRenderer>()) all.emplace_back(own->ownMaterial());
    return all;
}

void MaterialTimer::onStarted() {
    property = Name("_TimerValue" + std::to_string(timerID));
    materials = MaterialsOf(object());
    startTime = gameTime();
    onFrame();
}

void MaterialTimer::onEnabled() {
    if (isPlayOnAwake) Play();
}
void MaterialTimer::onDisabled() { Stop(); }

void MaterialTimer::Play() {
    startTime = gameTime();
    isPlaying = true;
    isStopRequest = false;
}

void MaterialTimer::onFrame() {
    if (!isPlaying) return;
    const float passed = static_cast<float>(gameTime() - startTime) * speed;
    setAll(materials, property, std::min(std::pow(passed, power), 1.0f));
    if (passed <= 1) return;
    if (isLoop && !isStopRequest) startTime = gameTime();
    else isPlaying = false;
}

REGISTER(MaterialTimer, ObjectAnimator) { FIELDS(timerID, speed, power); }

} // namespace game
