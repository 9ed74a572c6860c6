/*
 * Puts its object and children on one of two layers, chosen by bPreviewUI.
 */
#include "client/ui/parts/UILayerSetting.h"

#include "engine/core/Object.h"
#include "engine/core/World.h"

namespace game {

void UILayerSetting::onStarted() {
    const int layer = layerNumber(bPreviewUI ? "UI-Preview" : "UI-Unknown");
    // If the object is already on the layer, its children keep theirs.
    if (layer == object().layer()) return;
    object().setLayer(layer);
    for (Object& child : object().children()) child.setLayer(layer);
}

REGISTER(UILayerSetting, Component) { FIELDS(bPreviewUI); }

} // namespace game
