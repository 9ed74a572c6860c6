#include "client/ui/WidgAnimations.h"

#include <cmath>
#include <limits>

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/widgets/Set.h"

namespace game {

static float since(double start) { return static_cast<float>(gameTimeExact() - start); }

// ---- Along a curve ----

void WidgCurveAnimation::onEnabled() {
    if (isPlayOnAwake) Play();
}

void WidgCurveAnimation::Play() {
    startTime = Now();
    isPlaying = true;
    Apply(0);
}

void WidgCurveAnimation::onFrame() {
    if (!isPlaying) return;
    auto elapsed = static_cast<float>(Now() - startTime - startDelay);
    if (elapsed < 0) return;
    if (elapsed >= duration && playStyle == PLAY_STYLE::ONCE) return Finish();
    if (elapsed >= duration && playStyle == PLAY_STYLE::LOOP) {
        elapsed = duration > 0 ? std::fmod(elapsed, duration) : 0;
        startTime = Now() + elapsed; // the next round begins as late as this one has ended
    }
    Apply(duration > 0 ? elapsed / duration : 1);
}

double WidgCurveAnimation::Now() const { return gameTimeExact(); }

void WidgCurveAnimation::Finish() {
    isPlaying = false;
    Apply(1);
}

double Widg_AlphaCurveAnimation::Now() const { return ignoreTimeScale ? realTimeExact() : gameTimeExact(); }

void Widg_AlphaCurveAnimation::Apply(float share) {
    const float v = animationCurve.at(clamp01(share));
    const float alpha = to * v + (1 - v) * from;
    Object& on = target ? *target : object();
    if (Area* area = on.component<Area>()) return area->setAlpha(alpha);
    ObjectRenderer* renderer = on.component<ObjectRenderer>();
    if (Material* material = renderer ? renderer->ownMaterial() : nullptr)
        material->setColor(material->color().withAlpha(alpha));
}

void Widg_AlphaCurveAnimation::Finish() {
    WidgCurveAnimation::Finish();
    if (isAutoDisable) (target ? *target : object()).hide();
    with(OnFinishNotifyObject, [&](Object& listener) { listener.send(OnFinishNotifyFunc); });
}

void Widg_TextureUVCurveAnimation::Apply(float share) {
    const float v = animationCurve.at(share);
    const Vector2 place = from * (1 - v) + to * v;
    with(target, [&](TextureWidget& widget) { widget.uv.x = place.x, widget.uv.y = place.y; });
}

// ---- Along a gradient ----

void Widg_ColorAnimation::onEnabled() {
    if (isDelayTimeHidden) Paint({0, 0, 0, 0});
    if (isPlayOnAwake) Play();
}

void Widg_ColorAnimation::Play() {
    startTime = gameTimeExact();
    bPlaying = true;
    onFrame();
}

void Widg_ColorAnimation::onFrame() {
    if (!bPlaying) return;
    const float t = (since(startTime) - startDelay) / durationTime;
    if (t < 0) return;
    if (t > 1 && isLoop) {
        startTime = gameTimeExact();
        return;
    }
    bPlaying = t <= 1;
    Paint(colorGradient.at(t));
}

void Widg_ColorAnimation::Paint(Color color) {
    for (auto& widget : targets) setColor(widget, color);
}

Widg_TextureMaterialColorAnimation::Widg_TextureMaterialColorAnimation() = default;
Widg_TextureMaterialColorAnimation::~Widg_TextureMaterialColorAnimation() = default;

void Widg_TextureMaterialColorAnimation::onEnabled() {
    if (!std::exchange(isStarted, true))
        for (auto& widget : targets) {
            if (!widget || !widget->material || !widget->material->has(propname)) continue;
            own.push_back(widget->material->copy());
            widget->material = *own.back();
        }
    if (isPlayOnAwake) Play();
}

void Widg_TextureMaterialColorAnimation::Play() {
    startTime = gameTimeExact();
    bPlaying = true;
    onFrame();
}

void Widg_TextureMaterialColorAnimation::onFrame() {
    if (!bPlaying) return;
    const float t = since(startTime) / durationTime;
    if (t >= 1) {
        startTime = gameTimeExact();
        bPlaying = isLoop;
    }
    const Color c = colorGradient.at(t);
    for (auto& material : own)
        material->set(propname, Color{c.r * intensity, c.g * intensity, c.b * intensity, c.a * intensity});
}

void WidgColorController::onEnabled() {
    Apply(0);
    if (bAutomaticPlay) Play(state, animationTime);
}

void WidgColorController::Play(STATE state, float animationTime) {
    this->state = state;
    this->animationTime = animationTime;
    animationStartTime = gameTimeExact();
    isPlaying = true;
}

void WidgColorController::onFrame() {
    if (!isPlaying) return;
    const float passed = since(animationStartTime);
    isPlaying = passed <= animationTime;
    Apply(isPlaying ? passed / animationTime : 1);
}

void WidgColorController::Apply(float alpha) {
    if (state != STATE::FADE_IN) return;
    for (Widget* widget : object().allBelow<Widget>(Hidden::Include)) widget->setAlpha(alpha);
}

// ---- The others ----

void WidgFillAmountAuto::onFrame() {
    Sprite* sprite = object().component<Sprite>();
    if (!sprite || totalTimeLength < 0) return;
    const float passed = bLoop && totalTimeLength > 0 ? std::fmod(currentDT, totalTimeLength) : currentDT;
    const float t = totalTimeLength > 0 ? clamp01(passed / totalTimeLength) : 1;
    sprite->fill = bReverse ? 1 - t : t;
    currentDT += frameTime();
}

void WidgSpriteFresh::onStarted() {
    const Sprite* sprite = object().component<Sprite>();
    if (!sprite) return;
    startTime = gameTimeExact();
    initalScale = transform().localScale();
    Object& copy = World::make("Fresh", object().parent());
    copy.setLayer(object().layer());
    copy.transform().setLocalPosition(transform().localPosition());
    copy.transform().setLocalRotation(transform().localRotation());
    freshSprite = copy.add<Sprite>();
    freshSprite->atlas = sprite->atlas;
    freshSprite->name = sprite->name;
    freshSprite->width = sprite->width;
    freshSprite->height = sprite->height;
    freshSprite->depth = std::numeric_limits<int>::max();
    freshSprite->touchable = false;
    onFrame();
}

void WidgSpriteFresh::onFrame() {
    if (!freshSprite) return;
    const float passed = since(startTime);
    if (passed > duration) return freshSprite->object().destroy();
    const float a = duration > 0 ? std::pow(passed / duration, accelaration) : 0;
    freshSprite->transform().setLocalScale(initalScale * (freshSize * (1 + a)));
    freshSprite->color = {1, 1, 1, 1 - a};
}

void WidgSpriteFresh::onDisabled() { // nobody else would take it away
    with(freshSprite, [](Sprite& copy) { copy.object().destroy(); });
}

void Widg_Stitche::onFrame() {
    const float way = frameTime() * speed;
    with(stitche_Left, [&](TextureWidget& seam) { seam.uv.y -= way; });
    with(stitche_Right, [&](TextureWidget& seam) { seam.uv.y += way; });
    with(stitche_Top, [&](TextureWidget& seam) { seam.uv.x -= way; });
    with(stitche_Bottom, [&](TextureWidget& seam) { seam.uv.x += way; });
}

void Widg_CountDownToLabel::onEnabled() {
    startTime = gameTimeExact();
    remainedTime = start - end;
    setText(labelTarget, textOf(start));
}

void Widg_CountDownToLabel::onFrame() {
    if (remainedTime <= 0 || since(startTime) < refreshSpeed) return;
    startTime = gameTimeExact();
    remainedTime -= refreshSpeed;
    if (remainedTime < refreshSpeed / 1000) remainedTime = 0; // what rounding has left
    if (remainedTime <= 0) return;
    const float number = end + remainedTime;
    if (isAutoReactive) with(targetObject, [](Object& object) { object.hide(), object.show(); });
    setText(labelTarget, isRound ? textOf(roundToInt(number)) : textOf(number));
}

REGISTER(WidgCurveAnimation, Component) {
    FIELDS(playStyle, animationCurve, duration, startDelay, isPlayOnAwake);
    OPERATIONS(Play);
}
REGISTER(Widg_AlphaCurveAnimation, WidgCurveAnimation) {
    FIELDS(target, from, to, ignoreTimeScale, isAutoDisable, OnFinishNotifyObject, OnFinishNotifyFunc);
    OPERATIONS(OnNextPlay);
}
REGISTER(Widg_TextureUVCurveAnimation, WidgCurveAnimation) { FIELDS(target, from, to); }
REGISTER(Widg_ColorAnimation, Component) {
    FIELDS(targets, colorGradient, startDelay, durationTime, isDelayTimeHidden, isPlayOnAwake, isLoop);
    OPERATIONS(Play);
}
REGISTER(Widg_TextureMaterialColorAnimation, Component) {
    FIELDS(targets, colorGradient, durationTime, intensity, isPlayOnAwake, isLoop, propname);
    OPERATIONS(Play);
}
REGISTER(WidgColorController, Component) { FIELDS(bAutomaticPlay, state, animationTime); }
REGISTER(WidgFillAmountAuto, Component) {
    FIELDS(totalTimeLength, bReverse, bLoop);
    OPERATIONS(Reset);
}
REGISTER(WidgSpriteFresh, Component) { FIELDS(duration, freshSize, accelaration); }
REGISTER(Widg_Stitche, Component) { FIELDS(stitche_Left, stitche_Right, stitche_Top, stitche_Bottom, speed); }
REGISTER(Widg_CountDownToLabel, Component) {
    FIELDS(labelTarget, start, end, refreshSpeed, isRound, isAutoReactive, targetObject);
}

} // namespace game
