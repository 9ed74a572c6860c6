#pragma once

#include <string>

#include "engine/core/Object.h"

namespace engine {

// Writes the text of a key into the label on its object, or the first one below: each time it is shown, and
// on the message "OnLocalize". Another key shows at the next of these. Switched off, it leaves the label
// alone.
class Localized : public Component {
public:
    std::string key;

    void OnLocalize();
    void onEnabled() override { OnLocalize(); }
};

// Another language, and all that is shown reads its text anew.
void changeLanguage(std::string_view language);

} // namespace engine
