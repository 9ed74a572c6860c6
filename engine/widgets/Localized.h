#pragma once

#include <string>

#include "engine/core/Object.h"

namespace engine {

// Writes the text of a key into the label on its object, or into the first label among the children; without a label
// into a WorldText. This happens whenever the component is enabled and on the message "OnLocalize": send this message
// after changing the key. A disabled component leaves the text alone.
class Localized : public Component {
public:
    std::string key;

    void OnLocalize();
    void onEnabled() override { OnLocalize(); }
};

// Sets the language and updates all visible texts.
void changeLanguage(std::string_view language);

} // namespace engine
