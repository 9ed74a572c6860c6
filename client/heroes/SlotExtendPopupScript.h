#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// Asks whether the player buys more slots for heroes, and confirms the purchase.
class SlotExtendPopupScript : public Component {
public:
    MEMBER_ENUM(POPUP_STATE, Wait, Ok, Cancel)
    MEMBER_ENUM(POPUP_TYPE, QUESTION, COMPLETE)

    // Set by templates.
    Ref<Object> QusetionObject; // the question; CompleteObject takes its place after the purchase
    Ref<Label> QusetionMainText, CurrnetSlotLabel, OpenSlotLabel, SlotPriceLabel;
    Ref<Object> PriceCashIcon, PriceGoldIcon;
    Ref<Object> CompleteObject;
    Ref<Label> CompleteMainText, Complete_CurrnetSlotLabel, Complete_OpenSlotLabel;

    POPUP_STATE state = POPUP_STATE::Wait;
    POPUP_TYPE PopupType = POPUP_TYPE::QUESTION;

    void Initialize(POPUP_TYPE type, bool IsPriceTypeCash, int Price, int CurrentSlotCnt, int OpenSlotCnt);
    void PressOK();
    void PressCancel();
    void onDisabled() override;
};

} // namespace game
