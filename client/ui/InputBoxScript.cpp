#include "client/ui/InputBoxScript.h"

#include "client/ui/UISoundManager.h"
#include "engine/core/Object.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"

namespace game {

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
    Guard hidden([this] { object().hide(); });
    co_return ok;
}

void InputBoxScript::OnOk() { bOk = bSelected = true; }

void InputBoxScript::OnCancel() {
    bOk = false;
    bSelected = true;
}

REGISTER(InputBoxScript, Component) {
    FIELDS(Input, TitleLabel, InputLabel, MiddleLabel);
    OPERATIONS(OnOk, OnCancel);
}

} // namespace game
