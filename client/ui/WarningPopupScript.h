#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// Warns before items are sold. The caller waits until `state` is no longer Wait.
class WarningPopupScript : public Component {
public:
    MEMBER_ENUM(POPUP_STATE, Wait, Ok, Cancel)
    POPUP_STATE state = POPUP_STATE::Wait;

    // Set by the object's template.
    Ref<Label> MainText, TitleLabel;

    void Initialize(const std::string& LocalKey, int SellPrice = 0, const std::string& title = "");
    void PressOK() { Answer(POPUP_STATE::Ok); }
    void PressCancel() { Answer(POPUP_STATE::Cancel); }

private:
    void Answer(POPUP_STATE answer);
};

} // namespace game
