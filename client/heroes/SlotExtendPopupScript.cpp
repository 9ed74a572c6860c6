#include "client/heroes/SlotExtendPopupScript.h"

#include "client/data/UtilTexts.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

void SlotExtendPopupScript::Initialize(POPUP_TYPE type, bool IsPriceTypeCash, int Price, int CurrentSlotCnt,
                                       int OpenSlotCnt) {
    object().show();
    state = POPUP_STATE::Wait;
    PopupType = type;
    const Ref<Object>& view = type == POPUP_TYPE::QUESTION ? QusetionObject : CompleteObject;
    with(view, [](Object& shown) {
        shown.show();
        restartTweens(shown);
    });
    setText(QusetionMainText, localized(IsPriceTypeCash ? "Text_SlotHeroBuy_Cash" : "Text_SlotHeroBuy_Gold"));
    setText(CompleteMainText, localized("Text_SlotHeroBuy_Complete"));
    setShown(PriceCashIcon, IsPriceTypeCash);
    setShown(PriceGoldIcon, !IsPriceTypeCash);
    setText(SlotPriceLabel, UtilFunctions::GetMoneyUnit(Price));
    for (auto& label : {CurrnetSlotLabel, Complete_CurrnetSlotLabel}) setText(label, std::to_string(CurrentSlotCnt));
    for (auto& label : {OpenSlotLabel, Complete_OpenSlotLabel}) setText(label, std::to_string(OpenSlotCnt));
}

void SlotExtendPopupScript::PressOK() {
    state = POPUP_STATE::Ok;
    if (PopupType == POPUP_TYPE::QUESTION) return setShown(QusetionObject, false);
    setShown(CompleteObject, false);
    object().hide();
}

void SlotExtendPopupScript::PressCancel() {
    state = POPUP_STATE::Cancel;
    setShown(QusetionObject, false);
    setShown(CompleteObject, false);
    object().hide();
}

// If the screen closes while the question is open, the pop-up counts as cancelled, and doesn't appear again with the
// screen.
void SlotExtendPopupScript::onDisabled() {
    if (state != POPUP_STATE::Cancel) PressCancel();
}

REGISTER(SlotExtendPopupScript, Component) {
    FIELDS(QusetionObject, QusetionMainText, CurrnetSlotLabel, OpenSlotLabel, SlotPriceLabel, PriceCashIcon,
           PriceGoldIcon, CompleteObject, CompleteMainText, Complete_CurrnetSlotLabel, Complete_OpenSlotLabel);
    OPERATIONS(PressOK, PressCancel);
}

} // namespace game
