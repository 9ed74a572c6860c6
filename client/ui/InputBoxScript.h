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

// Asks the player for a text. Initialize returns true if the player pressed OK: then Input contains the text.
class InputBoxScript : public Component {
public:
    // Set by the object's template.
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

} // namespace game
