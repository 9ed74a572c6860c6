#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Tween;
}

// What templates let happen without a screen's code. All fields are filled by templates.
namespace game {

// The tweens on its object run each time it is shown.
class RestartTweener : public Component {
public:
    void onEnabled() override;
};

// For a button that moves other things.
class CSPlayTweenEvent : public Component {
public:
    std::vector<Ref<Tween>> destTweener;
    bool bReverse = false;   // back from what is seen now
    bool TurnOnDest = false; // shows them first
    bool TurnOffSelf = false;

    void OnPlay();
};

// The tweens on its object open it when it is shown, and run backwards before ClosePanel hides it.
class PanelUtil : public Component {
public:
    void ClosePanel();
    void onEnabled() override;

private:
    Task<> HideAfter(float seconds);
};

// For bindings.
class UIMethod : public Component {
public:
    void DoHide();
    void DoShow();
    void DoDestroy();
};

// Sends a message when something happens to its object, or when Do is called.
class UIFunction : public Component {
public:
    MEMBER_ENUM(Method, None, Enabled, Disabled, Started)

    Method type = Method::None;
    Ref<Object> target;
    std::string functionName;

    void Do();
    void onEnabled() override;
    void onDisabled() override;
    void onStarted() override;
};

// These tell an object that a widget is pressed, or pressed and released, and hand over that widget's object.
class UIButtonPressEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string messageName;

    void OnPress(bool down);
};
class UIButtonUpDownEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string downMessageName, upMessageName;

    void OnPress(bool down);
};

} // namespace game
