/*
 * Opens a tooltip at its object's position when clicked, with the text looked up by its
 * localisation key.
 */
#include "client/ui/TouchHint.h"

#include "client/ui/UtilPanels.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"

namespace game {

void TouchHint::OnClick() { UtilFunctions::CreateTooltipBox(object().transform().position(), localized(text)); }

REGISTER(TouchHint, Component) {
    FIELDS(text);
    OPERATIONS(OnClick);
}

} // namespace game
