#include "client/ui/UtilPanels.h"

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/presentation/UtilScene.h"
#include "client/ui/TooltipBox.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/widgets/Panel.h"

namespace game {

Object* UtilFunctions::GetPageDoor() {
    Object* prefab = loadTemplate("PageDoor/Camera_LoadingPage");
    if (!prefab) return nullptr;
    Object& door = clone(*prefab);
    door.setName("Loading_PageDoor");
    return &door;
}

Object* UtilFunctions::GetModalParent() {
    Object* above = summonPanel();
    return above ? above : GetUIRoot();
}

Object* UtilFunctions::GetLoadingProgress(int addDepth) {
    Object* prefab = loadTemplate("LoadingProgress");
    if (!prefab) return nullptr;
    Object* parent = GetModalParent();
    Object& spinner = parent ? clone(*prefab, *parent) : clone(*prefab);
    if (parent && parent != GetUIRoot()) spinner.setLayerBelow(parent->layer());
    if (Panel* panel = spinner.component<Panel>()) panel->depth += addDepth;
    return &spinner;
}

Object* UtilFunctions::CreateTooltipBox(Vector3 position, const std::string& text, bool TBreverse, bool LRreverse,
                                        int TBLR, float timeout) {
    PrefabLoadManager* panels = GetPrefabLoadManager();
    Object* hint = panels ? panels->GetAsset("TooltipBoxPanel") : nullptr;
    if (TooltipBox* box = hint ? hint->component<TooltipBox>() : nullptr)
        box->Initialize(position, text, timeout, TBreverse, LRreverse, static_cast<TooltipBox::Side>(TBLR));
    return hint;
}

} // namespace game
