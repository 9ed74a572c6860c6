#pragma once

#include <string>

#include "client/Game.h"
#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class TextInput;
} // namespace engine

namespace game {

// Asks for a text. Read it from Input when the answer is true.
class InputBoxScript : public Component {
public:
    // Filled by templates.
    Ref<TextInput> Input;
    Ref<Label> TitleLabel, InputLabel, MiddleLabel;

    Running<bool> Initialize(Callback<bool> onSelected, const std::string& titleKey = "",
                             const std::string& inputKey = "", const std::string& MiddleKey = "");
    void OnOk();
    void OnCancel();

private:
    Task<bool> WaitForSelect(Callback<bool> onSelected);

    bool bOk = false;
    bool bSelected = false;
};

// Warns before something is sold. Whoever shows it looks at the state until it no longer waits.
class WarningPopupScript : public Component {
public:
    MEMBER_ENUM(POPUP_STATE, Wait, Ok, Cancel)
    POPUP_STATE state = POPUP_STATE::Wait;

    // Filled by templates.
    Ref<Label> MainText, TitleLabel;

    void Initialize(const std::string& LocalKey, int SellPrice = 0, const std::string& title = "");
    void PressOK() { Answer(POPUP_STATE::Ok); }
    void PressCancel() { Answer(POPUP_STATE::Cancel); }

private:
    void Answer(POPUP_STATE answer);
};

} // namespace game
