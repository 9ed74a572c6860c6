/*
 * Removes codes from the name before the label gets it; without a label, nothing happens.
 */
#include "client/ui/NameLabel.h"

#include "engine/draw/PlainText.h"
#include "engine/widgets/Label.h"

namespace game {

void setName(const Ref<Label>& label, std::string_view name) {
    if (!label) return;
    label->overflow = TextOverflow::Shorten;
    label->text = withoutCodes(name);
}

} // namespace game
