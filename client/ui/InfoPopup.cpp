#include "client/ui/InfoPopup.h"

#include "client/presentation/UtilScene.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Tween.h"

namespace game {

Object* InfoPopup::Open(const Ref<Object>& prefab) {
    Object* root = UtilFunctions::GetUIRoot();
    if (!prefab || !root) return nullptr;
    Object& popup = clone(*prefab, *root);
    for (Panel* panel : popup.allBelow<Panel>(Hidden::Include)) panel->depth += 1000;
    popup.show();
    return &popup;
}

void InfoPopup::OnClose() { object().hide(); }
void InfoPopup::SetDestroy() {
    object().hide();
    object().destroy();
}
void InfoPopup::PlayTweens() { restartTweens(object()); }

REGISTER(InfoPopup, Component) { OPERATIONS(OnClose, SetDestroy); }

} // namespace game
