#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// Offers more places in an inventory, and tells of them once they are bought. The caller waits until `state` is no longer
// Wait.
class SlotExtendPopupScript : public Component {
public:
    MEMBER_ENUM(POPUP_STATE, Wait, Ok, Cancel)
    MEMBER_ENUM(POPUP_TYPE, QUESTION, COMPLETE)

    // Set by templates.
    Ref<Object> QusetionObject; // one of the two views is shown, or neither while the purchase is under way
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
