/*
 * Small components that let templates play tweens, show or hide objects and send messages. Some
 * act when their object is enabled, disabled or started, others when a registered operation is
 * called. PanelUtil does both: enabling it plays the tweens forward, and ClosePanel plays them
 * back and hides the object once the longest has had time to finish.
 */
#include "client/ui/TemplateActions.h"

#include <algorithm>

#include "engine/widgets/Tween.h"

namespace game {

void RestartTweener::onEnabled() {
    for (Tween* tween : object().all<Tween>()) {
        tween->Reset();
        tween->PlayForward();
    }
}

void CSPlayTweenEvent::OnPlay() {
    // Without listed tweens nothing happens at all, so TurnOffSelf has no effect either.
    if (destTweener.empty()) return;
    for (auto& each : destTweener)
        with(each, [&](Tween& tween) {
            if (TurnOnDest) tween.object().show();
            if (bReverse) {
                // The value seen now becomes the end of the tween, and factor 1 puts the tween at
                // that end, so that playing backwards starts without a jump.
                tween.endAtCurrent();
                tween.setFactor(1);
                tween.PlayReverse();
            } else {
                tween.Reset();
                tween.PlayForward();
            }
        });
    if (TurnOffSelf) object().hide();
}

void PanelUtil::onEnabled() {
    for (Tween* tween : object().all<Tween>()) tween->PlayForward();
}

void PanelUtil::ClosePanel() {
    float longest = 0;
    for (Tween* tween : object().all<Tween>()) {
        tween->PlayReverse();
        // The delay counts too: a delay of 0.2 and a duration of 0.3 need a wait of 0.5 seconds.
        longest = std::max(longest, tween->delay + tween->duration);
    }
    // Cancels the wait of an earlier call, so that the panel is hidden by the latest one.
    stopTasks();
    start(HideAfter(longest));
}

Task<> PanelUtil::HideAfter(float seconds) {
    co_await realSeconds(seconds); // tweens run on real time
    object().hide();
}

void UIMethod::DoHide() { object().hide(); }
void UIMethod::DoShow() { object().show(); }
void UIMethod::DoDestroy() { object().destroy(); }

void UIFunction::Do() {
    with(target, [&](Object& listener) { listener.send(functionName); });
}
void UIFunction::onEnabled() {
    if (type == Method::Enabled) Do();
}
void UIFunction::onDisabled() {
    if (type == Method::Disabled) Do();
}
void UIFunction::onStarted() {
    if (type == Method::Started) Do();
}

static void tell(const Ref<Object>& listener, const std::string& message, Object& about) {
    if (listener) listener->send(message, about, Receiver::Required);
}
void UIButtonPressEvent::OnPress(bool down) {
    if (down) tell(sendMessageTargetObject, messageName, object());
}
void UIButtonUpDownEvent::OnPress(bool down) {
    // The release is reported as well, whereas UIButtonPressEvent ignores it.
    tell(sendMessageTargetObject, down ? downMessageName : upMessageName, object());
}

REGISTER(RestartTweener, Component) {}
REGISTER(CSPlayTweenEvent, Component) {
    FIELDS(destTweener, bReverse, TurnOnDest, TurnOffSelf);
    OPERATIONS(OnPlay);
}
REGISTER(PanelUtil, Component) { OPERATIONS(ClosePanel); }
REGISTER(UIMethod, Component) { OPERATIONS(DoHide, DoShow, DoDestroy); }
REGISTER(UIFunction, Component) {
    FIELDS(type, target, functionName);
    OPERATIONS(Do);
}
REGISTER(UIButtonPressEvent, Component) {
    FIELDS(sendMessageTargetObject, messageName);
    OPERATIONS(OnPress);
}
REGISTER(UIButtonUpDownEvent, Component) {
    FIELDS(sendMessageTargetObject, downMessageName, upMessageName);
    OPERATIONS(OnPress);
}

} // namespace game
