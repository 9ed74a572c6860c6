/*
 * Keeps a list of marks, each a button paired with the stage it stands for. AddTouch fills the
 * list with hidden copies of a template, onLateFrame shows and fades those of the panel's act, and
 * OnRailTouch finds the pressed button in the list and asks the stage's WorldMapRailContainer to
 * open it. Clear empties the list; AddTouch does not look for an existing mark, so adding a stage
 * twice without Clear gives two marks.
 */
#include "client/story/WorldRailTouchScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/lobby/WorldMapScript.h"
#include "client/presentation/UtilScene.h"
#include "client/story/StageMark.h"
#include "client/story/WorldInfoScript.h"
#include "client/story/WorldMapGrid.h"
#include "client/story/WorldMapRailContainer.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Follow.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Widget.h"

namespace game {

void WorldRailTouchScript::AddTouch(WorldMapRailContainer& rail, int Act, int Stage, DUNGEON_DIFFICULTY difficult,
                                    Object* railObj) {
    auto& base = difficult == DUNGEON_DIFFICULTY::HELL ? railTouchBase_Hell : railTouchBase;
    if (!base || !railObj) return;
    Object& mark = *UtilFunctions::MakeClone(base.get());
    mark.setName(format("{0}_{1}", Act, Stage));
    mark.hide(); // onLateFrame shows the marks of the act in view
    if (Follow* follow = mark.component<Follow>()) follow->target = railObj;
    if (StageMark* look = mark.component<StageMark>()) look->Initialize(rail, Stage, difficult);
    // The mark has just been hidden, so the search for its button must include hidden objects.
    railInfos.push_back({mark.below<Button>(Hidden::Include), {railObj, rail, Act, Stage, difficult}});
    base->hide();
}

// Destroys the marks before dropping the list, which holds the only record of them here.
void WorldRailTouchScript::Clear() {
    for (auto& [button, info] : railInfos)
        if (button) button->object().destroy();
    railInfos.clear();
}

void WorldRailTouchScript::onLateFrame() {
    const WorldInfoScript* panel = UtilFunctions::GetWorldMapScript() ? WorldMapScript::GetWorldInfo() : nullptr;
    if (!panel) return;
    std::vector<Ref<Widget>> marks;
    for (auto& [button, info] : railInfos) {
        if (!button || !info.railContainer) continue;
        // Marks of other acts get 0 and are hidden, so they take no touches while their island is
        // out of view.
        const float alpha = info.railContainer->ACT() == panel->ACT() ? info.railContainer->railAlpha() : 0;
        button->object().show(alpha > 0);
        if (Widget* mark = button->object().component<Widget>()) {
            mark->setAlpha(alpha);
            if (alpha > 0) marks.emplace_back(*mark);
        }
    }
    // A second pass, because PlaceSign needs the full list of visible marks, which is complete
    // only after the first.
    for (auto& mark : marks)
        if (StageMark* look = mark->object().component<StageMark>()) look->PlaceSign(boxes, marks);
}

static void showCondition(const Button& mark, const WorldMapRailContainer& rail, int stage,
                          DUNGEON_DIFFICULTY difficulty) {
    const auto& tables = GameDataTable::Instance();
    const int id = tables.GetStageOpendKey(WORLD_TYPE::DUNGEON, rail.ACT(), stage, difficulty);
    // Without a stage to clear first there is nothing to tell, and no tooltip appears.
    if (!id) return;
    const auto first = tables.GetWorldDungeonInfo(id);
    UtilFunctions::CreateTooltipBox(mark.transform().position(), localized("Text_LockStage", first.act, first.stage));
}

void WorldRailTouchScript::OnRailTouch(Button* btn) {
    for (auto& [button, info] : railInfos) {
        // The pressed button can be the mark itself, or the sign that belongs to it.
        if (!button || !btn->object().isBelow(button->object()) || !info.railContainer) continue;
        const WorldMapGrid* grid = info.railContainer->object().above<WorldMapGrid>();
        if (grid && !grid->CanOtherClick()) return; // the finger has dragged the map, and the mark with it
        // A locked stage answers with the stage that must be cleared first, shown at the pressed
        // button.
        if (!info.railContainer->IsOpen(info.stage))
            return showCondition(*btn, *info.railContainer, info.stage, info.difficult);
        return info.railContainer->OpenStageFromTouch(info.stage);
    }
}

void WorldRailTouchScript::OnPress(bool bPressed) {
    isPressed = bPressed;
    log::info(bPressed ? "Pressed" : "Released");
}

REGISTER(WorldRailTouchScript, Component) {
    FIELDS(railTouchBase, railTouchBase_Hell, boxes);
    OPERATIONS(OnRailTouch, OnPress);
}

} // namespace game
