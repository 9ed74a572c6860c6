#include "client/ui/TextComplaint.h"

#include <utility>

#include "client/ui/MessageBox.h"
#include "engine/widgets/TextInput.h"

namespace game {

Running<bool> complain(TextInput& about, std::string text, std::string button, int depth) {
    const auto writeOn = [field = Ref<TextInput>(about)](bool) {
        with(field, [](TextInput& input) { input.Write(); });
    };
    return MessageBox::ShowOk(std::move(text), writeOn, std::move(button), depth);
}

} // namespace game
