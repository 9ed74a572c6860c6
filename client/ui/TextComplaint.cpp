/*
 * Checks the length of a post and shows complaints about a text field, returning the player to the
 * field afterwards.
 */
#include "client/ui/TextComplaint.h"

#include <utility>

#include "client/ui/MessageBox.h"
#include "engine/base/Text.h"
#include "engine/widgets/TextInput.h"

namespace game {

Running<bool> complain(TextInput& about, std::string text, std::string button, int depth) {
    // Holds a Ref because the answer comes after this function has returned.
    const auto writeOn = [field = Ref<TextInput>(about)](bool) {
        with(field, [](TextInput& input) { input.Write(); });
    };
    return MessageBox::ShowOk(std::move(text), writeOn, std::move(button), depth);
}

const char* whyNotPost(std::string_view post) {
    constexpr int shortest = 6, longest = 150; // lengths in UTF-16 units
    const int length = utf16Length(post);
    // The order matters, since 0 is also below the minimum. Lengths 1 to 5 are too short, 6 to 150
    // give null, and 151 is too long.
    return length == 0         ? "Text_PleaseInputPost"
           : length < shortest ? "Text_UserForum_InputLimit"
           : length > longest  ? "Text_UserForum_InputGuide"
                               : nullptr;
}

} // namespace game
