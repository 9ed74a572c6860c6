#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace engine {

// Writes the text of a key into the first label of its object or the object's children. If there is no label, writes
// into the first WorldText. This happens whenever the component is enabled and on the message "OnLocalize". To show
// another text, call setKey(). A disabled component leaves the text alone.
class Localized : public Component {
public:
    std::string key;

    void OnLocalize();
    void onEnabled() override { OnLocalize(); }
};

// Shows the text of another key at once. Does nothing if the reference is null.
inline void setKey(const Ref<Localized>& text, std::string_view key) {
    Localized* there = text.get();
    if (!there) return;
    there->key = key;
    there->OnLocalize();
}

// Sets the language and updates all visible texts.
void changeLanguage(std::string_view language);

} // namespace engine
