/*
 * Watches the parts found in onCreated() and ends the effect when none of them plays. PlzDestroy()
 * only begins the end: it stops the parts and lets them play out, while onFrame() tests in each
 * frame whether they are done and then destroys or hides the object. A duration is a countdown
 * that leads to PlzDestroy() too.
 */
#include "client/presentation/ParticleTerminator.h"

#include <algorithm>

#include "client/presentation/ObjectAnimator.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/TrailRenderer.h"

namespace game {

void ParticleTerminator::onCreated() {
    for (auto* trail : object().allBelow<TrailRenderer>(Hidden::Include))
        trailTime = std::max(trailTime, trail->duration);
    for (auto* system : object().allBelow<ParticleSystem>(Hidden::Include)) ps.emplace_back(system);
    for (auto* animator : object().allBelow<ObjectAnimator>(Hidden::Include))
        if (!animator->isDisableStop) oa.emplace_back(animator);
    if (durationTime > 0) SetDuration(durationTime);
}

void ParticleTerminator::SetDuration(float seconds) {
    bUpdateDurationTime = seconds != 0;
    if (seconds == 0) PlzDestroy();
    else curDurationTime = std::max(curDurationTime, seconds);
}

void ParticleTerminator::onFrame() {
    // This comes first because it can hide the object and switch the countdown off, which the next
    // line tests.
    DestoryProcess();
    if (!bUpdateDurationTime || !isActive()) return;
    curDurationTime -= frameTime();
    // The call with 0 clears bUpdateDurationTime as well, so the countdown triggers only once.
    if (curDurationTime < 0) SetDuration(0);
}

bool ParticleTerminator::IsPlaying() const { // hidden parts are left out, since they never end
    for (auto& system : ps)
        if (system && system->isActive() && system->isPlaying()) return true;
    for (auto& animator : oa)
        if (animator && animator->isActive() && animator->IsPlaying()) return true;
    // A trail is still visible after its system has stopped. With a trailTime of 1.5 the effect
    // counts as playing until 1.5 s after PlzDestroy().
    return isWaitingEnd && trailTime > 0 && gameTime() - stoppedAt <= trailTime;
}

void ParticleTerminator::DestoryProcess() {
    if (IsPlaying()) return;
    if (isAutoDestruct) return object().destroy();
    object().hide();
    Rewind();
    bUpdateDurationTime = false;
    curDurationTime = 0;
}

void ParticleTerminator::Rewind() {
    for (auto& part : disableObjects) with(part, [](Object& object) { object.show(); });
    trailTime = 0;
    isWaitingEnd = false;
}

void ParticleTerminator::PlzDestroy() {
    if (isImmediateDestruct) return object().destroy();
    // Further calls change nothing, so TerminateEffect is created once and stoppedAt keeps the
    // time of the first call.
    if (isWaitingEnd) return;
    isWaitingEnd = true;
    stoppedAt = gameTime();
    for (auto& part : disableObjects) with(part, [](Object& object) { object.hide(); });
    with(TerminateEffect,
         [&](Object& effect) { clone(effect, transform().position(), transform().rotation()).show(); });
    for (auto& system : ps) with(system, [](ParticleSystem& p) { p.stop(); });
    for (auto& animator : oa) with(animator, [](ObjectAnimator& a) { a.Stop(); });
}

void ParticleTerminator::End(Object& effect) {
    if (auto* life = effect.component<ParticleTerminator>()) life->PlzDestroy();
    else effect.destroy();
}

void ParticleTerminator::Play() {
    object().show();
    // This has to come before the parts play: it shows disableObjects again and clears
    // isWaitingEnd, without which a later PlzDestroy() would return at once.
    Rewind();
    for (auto& system : ps) with(system, [](ParticleSystem& p) { p.play(); });
    for (auto& animator : oa) with(animator, [](ObjectAnimator& a) { a.Play(); });
}

REGISTER(ParticleTerminator, Component) {
    FIELDS(durationTime, isAutoDestruct, isImmediateDestruct, TerminateEffect, disableObjects);
    OPERATIONS(Play, PlzDestroy, SetDuration);
}

} // namespace game
