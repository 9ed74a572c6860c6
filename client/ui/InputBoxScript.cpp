#include "client/ui/InputBoxScript.h"

#include "client/ui/UISoundManager.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Tween.h"

namespace game {

// ---- A text ----

Running<bool> InputBoxScript::Initialize(Callback<bool> onSelected, const std::string& titleKey,
                                         const std::string& inputKey, const std::string& MiddleKey) {
    object().show();
    setText(TitleLabel, localized(titleKey));
    setText(InputLabel, localized(inputKey));
    setText(MiddleLabel, localized(MiddleKey));
    return start(WaitForSelect(std::move(onSelected)));
}

Task<bool> InputBoxScript::WaitForSelect(Callback<bool> onSelected) {
    bOk = bSelected = false;
    co_await until([this] { return bSelected; });
    using KEY = UISoundManager::UISOUNDKEY;
    UISoundManager::PlaySound(bOk ? KEY::UI_CancelBtTouch : KEY::UI_OkBtTouch);
    const bool ok = bOk;
    onSelected(ok);
    Guard hidden([this] { object().hide(); }); // whoever waits hears the answer first
    co_return ok;
}

void InputBoxScript::OnOk() { bOk = bSelected = true; }
void InputBoxScript::OnCancel() {
    bOk = false;
    bSelected = true;
}

// ---- A warning ----

void WarningPopupScript::Initialize(const std::string& LocalKey, int SellPrice, const std::string& title) {
    state = POPUP_STATE::Wait;
    object().show();
    restartTweens(object());
    setText(TitleLabel, localized(title.empty() ? "Text_Itme_Sell_Warning_Title" : title));
    if (SellPrice >= 0) setText(MainText, SellPrice > 0 ? localized(LocalKey, SellPrice) : localized(LocalKey));
}

void WarningPopupScript::Answer(POPUP_STATE answer) {
    state = answer;
    object().hide();
}

REGISTER(InputBoxScript, Component) {
    FIELDS(Input, TitleLabel, InputLabel, MiddleLabel);
    OPERATIONS(OnOk, OnCancel);
}
REGISTER(WarningPopupScript, Component) {
    FIELDS(MainText, TitleLabel);
    OPERATIONS(PressOK, PressCancel);
}

} // namespace game
