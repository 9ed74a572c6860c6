#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"

namespace engine {
class Label;
class Material;
class Sprite;
class TextureWidget;
class Widget;
} // namespace engine

// Small animations that a template gives to its widgets. All fields are filled by templates.
namespace game {

// Goes from one value to another along a curve.
class WidgCurveAnimation : public Component {
public:
    MEMBER_ENUM(PLAY_STYLE, ONCE, LOOP,
                PINGPONG) // PINGPONG runs on past its end, for a curve that turns back itself

    PLAY_STYLE playStyle = PLAY_STYLE::ONCE;
    Curve animationCurve;
    float duration = 1, startDelay = 0;
    bool isPlayOnAwake = true; // each time it is shown

    void Play();
    void onEnabled() override;
    void onFrame() override;

protected:
    virtual void Apply(float share) = 0;
    virtual double Now() const;
    virtual void Finish();

private:
    bool isPlaying = false;
    double startTime = 0;
};

class Widg_AlphaCurveAnimation : public WidgCurveAnimation {
public:
    Ref<Object> target; // a widget, a panel or something of the world; none: its own object
    float from = 0, to = 1;
    bool ignoreTimeScale = false;
    bool isAutoDisable = false; // its target is hidden at the end
    Ref<Object> OnFinishNotifyObject;
    std::string OnFinishNotifyFunc;

    void OnNextPlay() { Finish(); } // ends it at once

protected:
    void Apply(float share) override;
    double Now() const override;
    void Finish() override;
};

class Widg_TextureUVCurveAnimation : public WidgCurveAnimation { // which part of its picture a widget shows
public:
    Ref<TextureWidget> target;
    Vector2 from, to;

protected:
    void Apply(float share) override;
};

class Widg_ColorAnimation : public Component {
public:
    std::vector<Ref<Widget>> targets;
    Gradient colorGradient;
    float startDelay = 0, durationTime = 1;
    bool isDelayTimeHidden = false;
    bool isPlayOnAwake = true, isLoop = false;

    void Play();
    void onEnabled() override;
    void onFrame() override;

private:
    void Paint(Color color);
    double startTime = 0;
    bool bPlaying = false;
};

class Widg_TextureMaterialColorAnimation : public Component {
public:
    std::vector<Ref<TextureWidget>> targets;
    Gradient colorGradient;
    float durationTime = 1, intensity = 1;
    bool isPlayOnAwake = true, isLoop = false;
    std::string propname = "_Color";

    Widg_TextureMaterialColorAnimation();
    ~Widg_TextureMaterialColorAnimation() override;
    void Play();
    void onEnabled() override;
    void onFrame() override;

private:
    std::vector<std::unique_ptr<Material>> own; // of its targets
    double startTime = 0;
    bool bPlaying = false, isStarted = false;
};

// Fades all widgets below it in.
class WidgColorController : public Component {
public:
    MEMBER_ENUM(STATE, NONE, FADE_IN, FADE_OUT) // only FADE_IN changes anything

    bool bAutomaticPlay = false; // each time it is shown; else it waits, invisible
    STATE state = STATE::FADE_IN;
    float animationTime = 0.5f;

    void Play(STATE state, float animationTime);
    bool IsPlaying() const { return isPlaying; }

    void onEnabled() override;
    void onFrame() override;

private:
    void Apply(float alpha);
    double animationStartTime = 0;
    bool isPlaying = false;
};

// Fills the sprite on its object.
class WidgFillAmountAuto : public Component {
public:
    float totalTimeLength = 1;
    bool bReverse = false, bLoop = false;

    void Reset() { currentDT = 0; }
    void onFrame() override;

private:
    float currentDT = 0;
};

// A copy of the sprite on its object that grows and fades out, once.
class WidgSpriteFresh : public Component {
public:
    float duration = 0.5f;
    float freshSize = 1.5f;
    float accelaration = 0.5f; // below 1: fast at first

    void onStarted() override;
    void onFrame() override;
    void onDisabled() override;

private:
    Ref<Sprite> freshSprite;
    Vector3 initalScale;
    double startTime = 0;
};

// Four seams that run around something.
class Widg_Stitche : public Component {
public:
    Ref<TextureWidget> stitche_Left, stitche_Right, stitche_Top, stitche_Bottom;
    float speed = 1;

    void onFrame() override;
};

class Widg_CountDownToLabel : public Component {
public:
    Ref<Label> labelTarget;
    float start = 0, end = 0; // the end itself is not shown
    float refreshSpeed = 0;   // seconds, by which it counts too
    bool isRound = false;
    bool isAutoReactive = false; // hides and shows an object at each number, so that its animations start anew
    Ref<Object> targetObject;

    void onEnabled() override;
    void onFrame() override;

private:
    void Show(float number);
    double startTime = 0;
    float remainedTime = 0;
};

} // namespace game
