/*
 * Keeps a line or a stream of particles stretched between two positions, and takes it from playing
 * through fading to its end. In each late frame until the fade is over, Place() first refreshes
 * both ends, and the widths and colours follow. Stop() only starts the fade; onLateFrame() carries
 * it on and calls End() once the particle systems have finished too. changedAt holds the start
 * time while the line plays and the stop time afterwards, so duration and fade both count from it.
 */
#include "client/presentation/LineEffect.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/presentation/ParticleTerminator.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

// ---- The ends of the line ----

void LineEffect::SetParent(Object* start) {
    // With null, the start stays where the line's object is now.
    parentObject = start;
    Place();
}
void LineEffect::SetParent(Vector3 start) {
    // Must be cleared before Place(), which would otherwise move the start back to the old parent.
    parentObject = nullptr;
    transform().setPosition(start);
    Place();
}
void LineEffect::SetTarget(Object* end) {
    targetObject = end;
    Place();
}
void LineEffect::SetTarget(Vector3 end) {
    targetObject = nullptr;
    endPosition = end;
    Place();
}

static void placeAll(const std::vector<Ref<Object>>& effects, Vector3 at, Quaternion turn) {
    for (auto& effect : effects) {
        if (!effect) continue;
        effect->transform().setPosition(at);
        effect->transform().setRotation(turn);
    }
}

// Copies the followed positions into endPosition and the own transform first, since everything
// below reads those. An end without an object therefore stays at its last position.
void LineEffect::Place() {
    if (targetObject) endPosition = targetObject->transform().position();
    if (parentObject) transform().setPosition(parentObject->transform().position());
    const Vector3 start = transform().position();
    const Quaternion back = Quaternion::looking(start - endPosition);
    placeAll(startPositonEffects, start, parentObject ? parentObject->transform().rotation() : back);
    placeAll(endPositionEffects, endPosition, back);

    if (particle) { // particles fly from the start to the end within their lifetime
        lineObject->transform().setRotation(Quaternion::looking(endPosition - start));
        lineLength = distance(start, endPosition) - lengthSubtract - effectDistanceOffset;
        // For a distance of 10, with 1 for each of the two deductions and a lifetime of 2 seconds,
        // the speed is 8 / 2 = 4.
        if (particle->startLifetime > 0) particle->startSpeed = lineLength / particle->startLifetime;
    }
    if (!lineRenderer) return;
    auto& points = lineRenderer->points;
    // At least two points, so that front and back are separate elements.
    points.resize(static_cast<size_t>(std::max(2, lineCount)), start);
    points.front() = start;
    points.back() = endPosition;
    if (lineType == LINE_TYPE::CURVE && parentObject) DrawCurve();
    else if (lineType == LINE_TYPE::LINEAR && bRandomColorIntensity) {
        // Uses separate random numbers, so that the flicker doesn't change battles.
        static Random flicker{1};
        SetColors(flicker.unit());
    }
}

// Walks from the start in lineCount - 2 equal steps and turns a little more towards the end at
// each one. With 10 points and a distance of 16, there are 8 steps of 2, and each mixes in 1/5 of
// the direction to the end. The last point isn't computed here: Place() has already put it at
// endPosition.
void LineEffect::DrawCurve() {
    if (lineCount < 3) return;
    const Transform& parent = parentObject->transform();
    Vector3 point = transform().position();
    Vector3 along = isStartVector ? startVector : parent.forward();
    const float step = distance(parent.position(), endPosition) / static_cast<float>(lineCount - 2);
    const float bend = 1 / static_cast<float>(lineCount / 2);
    for (size_t i = 1; i + 1 < lineRenderer->points.size(); i++) {
        along = mix(along, (endPosition - point).normalized(), bend);
        point += along * step;
        lineRenderer->points[i] = point;
    }
    placeAll(startPositonEffects, point, parent.rotation());
    // Replaces the rotation from Place(): the curve arrives from its last computed point, not
    // straight from the start.
    placeAll(endPositionEffects, endPosition, Quaternion::looking(point - endPosition));
}

// Starts from the configured colours and not from the renderer's, so repeated calls don't add up.
// Alpha is set to 1; only the brightness changes.
void LineEffect::SetColors(float intensity) {
    if (!lineRenderer) return;
    auto dimmed = [&](Color c) { return Color{c.r * intensity, c.g * intensity, c.b * intensity, 1}; };
    lineRenderer->startColor = dimmed(startColor);
    lineRenderer->endColor = dimmed(endColor);
}

void LineEffect::Pulse() { pulsedAt = gameTime(); }

void LineEffect::SetWidths() {
    // A pulse widens `endWidth` for `swelling` seconds. `startWidth` follows with a delay of `later` seconds.
    constexpr float swelling = 0.3f, later = 0.12f, widest = 3;
    if (!lineRenderer || pulsedAt < 0) return;
    const float age = gameTime() - pulsedAt;
    // Half a sine wave takes the width from usual to triple and back. At an age of 0.15 seconds
    // the end is at its widest, while the start has share 0.1 and about 1.6 times its width. A
    // stopped line returns to its usual widths at once.
    const auto width = [&](float usual, float delay) {
        const float share = bPlaying ? clamp01((age - delay) / swelling) : 0;
        return usual * (1 + (widest - 1) * std::sin(share * std::numbers::pi_v<float>));
    };
    lineRenderer->endWidth = width(endWidth, 0);
    lineRenderer->startWidth = width(startWidth, later);
    // Cleared only after the widths were set, so that the last call leaves them at their usual
    // values.
    if (age > swelling + later) pulsedAt = -1;
}

// ---- Start and end of the effect ----

void LineEffect::onCreated() {
    // Includes hidden systems, so that Stop() also reaches those shown later.
    for (auto* system : object().allBelow<ParticleSystem>(Hidden::Include)) subPS.emplace_back(system);
    if (!lineObject) return;
    if (renderType == RENDER_TYPE::PARTICLE_SYSTEM) particle = lineObject->component<ParticleSystem>();
    else lineRenderer = lineObject->component<LineRenderer>();
    if (!lineRenderer) return;
    lineRenderer->inWorld = true;
    // Remembered here because pulses overwrite the renderer's widths.
    startWidth = lineRenderer->startWidth;
    endWidth = lineRenderer->endWidth;
}

// Resets the state, so that an object hidden by End() can be shown again. The colours must be
// restored because the last fade left them dark.
void LineEffect::onEnabled() {
    bPlaying = true;
    bEnded = destroyRequest = false;
    changedAt = gameTime();
    if (lineRenderer) {
        lineRenderer->startColor = startColor;
        lineRenderer->endColor = endColor;
    }
    Place();
}

void LineEffect::Stop() {
    changedAt = gameTime();
    bPlaying = false;
    for (auto& system : subPS)
        if (system) system->stop();
}

// Only notes the request, which makes the next onLateFrame() stop a playing line. Repeated calls
// don't reach the terminator again.
void LineEffect::PlzDestroy() {
    if (destroyRequest) return;
    destroyRequest = true;
    if (auto* terminator = object().component<ParticleTerminator>()) terminator->PlzDestroy();
}

void LineEffect::SetDuration(float seconds) {
    // duration counts from the start of the line: 5 seconds after it, SetDuration(2) stores 7.
    if (seconds > 0) duration = gameTime() - changedAt + seconds;
    else Stop();
}

bool LineEffect::CheckParticlePlayEnd() const {
    for (auto& system : subPS)
        if (system && system->isPlaying()) return false;
    return true;
}

bool LineEffect::Fade() {
    // Without a fade time the line is over at once; this also avoids dividing by zero below.
    if (afterImageTimeRange <= 0) return true;
    const float passed = gameTime() - changedAt;
    // With a range of 0.5, the intensity is 0.6 after 0.2 seconds. This runs after Place() and so
    // overrides its flicker.
    SetColors(std::max(0.0f, 1 - passed / afterImageTimeRange));
    return passed >= afterImageTimeRange;
}

void LineEffect::onLateFrame() {
    if (!bEnded) {
        Place();
        SetWidths();
        const bool isOver = duration > 0 && duration < gameTime() - changedAt;
        // The line also stops when the object at one of its ends is hidden, as units are after a battle.
        const auto isHidden = [](const Ref<Object>& end) { return end && !end->isActive(); };
        if (bPlaying && (isOver || destroyRequest || isHidden(parentObject) || isHidden(targetObject))) Stop();
        if (bPlaying || !Fade()) return;
        bEnded = true;
    }
    // From here on the line is no longer moved; the object only waits for its remaining particles.
    if (CheckParticlePlayEnd()) End();
}

void LineEffect::End() {
    // Destroying takes precedence if both flags are set. With neither, the object stays as it is.
    if (isAutoDesturct) object().destroy();
    else if (isAutoDisable) object().hide();
}

REGISTER(LineEffect, Component) {
    FIELDS(lineType, renderType, lineObject, lineCount, endPosition, startPositonEffects, endPositionEffects,
           startColor, endColor, bRandomColorIntensity, lengthSubtract, effectDistanceOffset, afterImageTimeRange,
           duration, isAutoDisable, isAutoDesturct, isStartVector, startVector);
    OVERLOAD(SetTarget, void, Object*);
    OVERLOAD(SetTarget, void, Vector3);
    OPERATIONS(Stop, PlzDestroy, SetDuration);
}

} // namespace game
