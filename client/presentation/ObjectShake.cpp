/*
 * Moves the object in each frame to a random offset from originalPosition, which shrinks with the
 * share of time that is left. Shake() merges a new shake into a running one, and Stop() puts the
 * object back. The position is read only when no shake is running, since otherwise a shaken
 * position would become the new centre.
 */
#include "client/presentation/ObjectShake.h"

#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void ObjectShake::Shake(Vector3 direction, float strength, float seconds) {
    float carried = 0;
    if (bOnShaked) {
        // With an intensity of 2 and half of 1 s left, 1 is carried over. A new strength of 0.5 is
        // weaker, so the intensity becomes 1.5 and 0.5 s remain; a strength of 3 gives 4 and the
        // new duration.
        carried = intensity * Left();
        durationTime *= Left();
    } else {
        originalPosition = isLocal ? transform().localPosition() : transform().position();
    }
    if (carried < strength) durationTime = seconds;
    intensity = carried + strength;
    dirAndJitter = direction;
    startTime = gameTime();
    bOnShaked = true;
}

void ObjectShake::OnObjectShake(const std::string& text) {
    const auto parts = split(text, ',');
    if (parts.size() < 2) return;
    const auto strength = tryDouble(parts[0]), seconds = tryDouble(parts[1]);
    if (strength && seconds) Shake({1, 1, 1}, static_cast<float>(*strength), static_cast<float>(*seconds));
}

void ObjectShake::Stop() {
    if (bOnShaked) Move(originalPosition);
    bOnShaked = false;
}

float ObjectShake::Left() const {
    // A duration of 0 counts as over, which also avoids a division by zero.
    return durationTime > 0 ? clamp01(1 - static_cast<float>(gameTime() - startTime) / durationTime) : 0;
}

void ObjectShake::Move(Vector3 to) { isLocal ? transform().setLocalPosition(to) : transform().setPosition(to); }

void ObjectShake::onFrame() {
    if (!bOnShaked) return;
    const float left = Left();
    if (left <= 0 || left < startDelay) return Stop();
    auto jitter = [&](bool on) { return on ? random.range(-1.0f, 1.0f) : 0; };
    const Vector3 way{jitter(enableX), jitter(enableY), jitter(enableZ)};
    // Subtracting startDelay lets the offset reach zero just when the shake ends, so the object
    // doesn't jump back.
    Move(originalPosition + way * dirAndJitter * ((left - startDelay) * intensity));
}

REGISTER(ObjectShake, Component) {
    FIELDS(isLocal, enableX, enableY, enableZ, startDelay);
    OPERATIONS(OnObjectShake, Reset, OnEanble);
}

} // namespace game
