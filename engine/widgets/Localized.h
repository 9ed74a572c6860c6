#pragma once

#include <string>

#include "engine/core/Object.h"

namespace engine {

// Writes the text of a key into the label on its object, or into the first label below it; without a label into a
// WorldText. It does so whenever it is shown and on the message "OnLocalize"; after changing the key, send that message.
// While disabled it leaves the text alone.
class Localized : public Component {
public:
    std::string key;

    void OnLocalize();
    void onEnabled() override { OnLocalize(); }
};

// Sets the language and updates all visible texts.
void changeLanguage(std::string_view language);

} // namespace engine
