#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Fades in all widgets of its object and the object's descendants.
class WidgColorController : public Component {
public:
    MEMBER_ENUM(STATE, NONE, FADE_IN, FADE_OUT) // only FADE_IN changes anything

    bool bAutomaticPlay = false; // plays each time the object is shown; otherwise the widgets stay invisible until Play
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

} // namespace game
