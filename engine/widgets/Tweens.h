#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

// The kinds of tweens. begin() starts one from the current value:
//
//     TweenPosition::begin(card, 0.2f, {0, 40, 0});
//     TweenAlpha::begin(box, 0.3f, 0);

// The alpha of the widget or panel on its object. An object without either gets a widget that fades all below it.
class TweenAlpha : public Tween {
public:
    float from = 1, to = 1;
    static TweenAlpha& begin(Object& object, float duration, float to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

class TweenColor : public Tween { // of the widget on its object
public:
    Color from, to;
    static TweenColor& begin(Object& object, float duration, Color to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

class TweenPosition : public Tween { // in its parent
public:
    Vector3 from, to;
    static TweenPosition& begin(Object& object, float duration, Vector3 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

class TweenRotation : public Tween { // degrees, so it can turn more than once around
public:
    Vector3 from, to;
    static TweenRotation& begin(Object& object, float duration, Vector3 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

class TweenScale : public Tween {
public:
    Vector3 from{1, 1, 1}, to{1, 1, 1};
    static TweenScale& begin(Object& object, float duration, Vector3 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

class TweenSize : public Tween { // width and height of the widget on its object
public:
    Vector2 from, to;
    static TweenSize& begin(Object& object, float duration, Vector2 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
