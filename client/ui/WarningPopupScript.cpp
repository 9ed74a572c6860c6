#include "client/ui/WarningPopupScript.h"

#include "engine/core/Object.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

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

REGISTER(WarningPopupScript, Component) {
    FIELDS(MainText, TitleLabel);
    OPERATIONS(PressOK, PressCancel);
}

} // namespace game
