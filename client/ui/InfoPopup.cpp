#include "client/ui/InfoPopup.h"

#include "client/presentation/UtilScene.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Tween.h"

namespace game {

Object* InfoPopup::Open(const Ref<Object>& prefab) {
    Object* parent = UtilFunctions::GetModalParent();
    if (!prefab || !parent) return nullptr;
    Object& popup = clone(*prefab, *parent);
    if (parent != UtilFunctions::GetUIRoot()) popup.setLayerBelow(parent->layer());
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
