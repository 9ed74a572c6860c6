/*
 * Passes each operation straight on to the component's own object, so templates can bind them.
 */
#include "client/ui/UIMethod.h"

#include "engine/core/Object.h"

namespace game {

void UIMethod::DoHide() { object().hide(); }

void UIMethod::DoShow() { object().show(); }

void UIMethod::DoDestroy() { object().destroy(); }

REGISTER(UIMethod, Component) { OPERATIONS(DoHide, DoShow, DoDestroy); }

} // namespace game
