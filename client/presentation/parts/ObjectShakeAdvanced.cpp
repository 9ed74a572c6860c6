/*
 * Shakes objects by placing them each frame at a random offset from the local positions stored in
 * onStarted. Shake sets the strength, the length and the start time, which onFrame combines with
 * intensityCurve to size the offset. A shake that arrives during another one is added to what is
 * left of it.
 */
#include "client/presentation/parts/ObjectShakeAdvanced.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void ObjectShakeAdvanced::onStarted() {
    if (targetObjects.empty()) targetObjects.emplace_back(object());
    // An empty reference gets a position too, so that both lists keep the same indices.
    for (auto& target : targetObjects)
        originalLocalPositions.push_back(target ? target->transform().localPosition() : Vector3());
}

float ObjectShakeAdvanced::Passed() const { return gameTime() - startTime - startDelay; }

void ObjectShakeAdvanced::Shake(Vector3 direction, float strength, float seconds) {
    // Zero for both values ends the current shake.
    if (strength == 0 && seconds == 0) {
        bOnShaked = false;
        durationTime = intensity = 0;
        return;
    }
    float carried = 0;
    if (bOnShaked) {
        const float passed = std::max(0.0f, Passed());
        // What is left of the running shake falls evenly: intensity 2 over 4 seconds leaves 1.5
        // after 1 second.
        carried = durationTime > 0 ? intensity * std::max(0.0f, 1 - passed / durationTime) : 0;
        durationTime = std::max(0.0f, durationTime - passed);
    }
    // The new length counts only if the new shake is stronger than the rest of the old one. With
    // 1.5 carried and 3 seconds left, a strength of 1 keeps the 3 seconds and raises the intensity
    // to 2.5.
    if (carried < strength) durationTime = seconds;
    intensity = carried + strength;
    startTime = gameTime();
    dirAndJitter = direction;
    bOnShaked = true;
}

void ObjectShakeAdvanced::OnObjectShake(const std::string& text) {
    const auto parts = split(text, ',');
    // Text with fewer than two parts, or with a part that is no number, starts no shake.
    const auto strength = parts.size() > 1 ? tryDouble(parts[0]) : std::nullopt;
    const auto seconds = parts.size() > 1 ? tryDouble(parts[1]) : std::nullopt;
    if (strength && seconds) Shake({1, 1, 1}, static_cast<float>(*strength), static_cast<float>(*seconds));
}

void ObjectShakeAdvanced::OnAwake() {
    if (targetObjects.size() == originalLocalPositions.size()) Place({});
    Shake({1, 1, 1}, intensity, durationTime);
}

void ObjectShakeAdvanced::Place(Vector3 offset) {
    for (size_t i = 0; i < std::min(targetObjects.size(), originalLocalPositions.size()); i++)
        if (targetObjects[i]) targetObjects[i]->transform().setLocalPosition(originalLocalPositions[i] + offset);
}

void ObjectShakeAdvanced::onFrame() {
    if (!bOnShaked) return;
    const float passed = Passed();
    // During the delay the objects rest at their stored positions.
    if (passed < 0) return Place({});
    const float strength = durationTime > 0 ? intensityCurve.at(passed / durationTime) * intensity : 0;
    auto jitter = [&](bool on) { return on ? random.range(-1.0f, 1.0f) : 0; };
    const Vector3 way{jitter(enableX), jitter(enableY), jitter(enableZ)};
    Place(way * dirAndJitter * strength);
}

REGISTER(ObjectShakeAdvanced, Component) {
    FIELDS(startDelay, intensityCurve, targetObjects, enableX, enableY, enableZ, intensity, durationTime);
    OPERATIONS(OnObjectShake, OnAwake);
}

} // namespace game
