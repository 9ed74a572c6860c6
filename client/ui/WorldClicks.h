#pragma once

#include <string>

#include "client/Hook.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"

namespace engine {
class Collider;
}

// What solid things with colliders do when the player touches them. All fields are filled by templates.
namespace game {

// Tells an object when the pointer is lifted over its own.
class UIButtonClickEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string messageName = "OnClicked";
    std::string parameter;    // handed over; if it is empty
    Ref<Object> linkedObject; // this, or else its own object

    void OnClickButton();
    void onFrame() override;
};

// Its object, when it is touched, hides and shows another one, so that all that plays there starts anew.
class ClickActive : public Component {
public:
    Ref<Object> activeObject;

    void onFrame() override;
};

// On a camera: what it sees hears OnPress and OnClick as widgets do.
class ClickTrigger : public Component {
public:
    void onFrame() override;

private:
    Ref<Collider> Hit() const;
    Ref<Collider> hitCollider;
};

// Hops aside and back when it is released.
class ClickScale : public Component {
public:
    Ref<Object> tweenTarget; // none: its own object
    Vector3 pressed{2, -2, 0};
    float duration = 0.2f;

    static inline Hook<bool()> isMapDragged; // told by the world map: then it was no click

    void OnPress(bool down);
    void onStarted() override;
    void onDisabled() override;

private:
    Task<> Hop();
    Vector3 mPos;
    bool mStarted = false;
};

} // namespace game
