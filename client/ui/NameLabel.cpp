#include "client/ui/NameLabel.h"

#include "engine/base/Text.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Label.h"

namespace game {

void setName(const Ref<Label>& label, std::string_view name) {
    if (!label) return;
    constexpr int usual = 15; // characters, with the level or number before a name; these shrink to fit
    const bool isLong = characterCount(name) > usual;
    label->overflow = isLong ? TextOverflow::Clamp : TextOverflow::Shrink;
    label->maximumLines = 1;
    label->text = withoutCodes(name);
}

} // namespace game
