/*
 * Draws a mark for each stage on a map and shows the details of the stage that is touched. onFrame
 * waits until the map exists and the difficulty differs from the one shown, then rebuilds the
 * marks and the details. ShowMarks stores act and number in the name of each mark, and OnStage
 * reads them back from there. onDisabled undoes all this, so that the chart can be opened again.
 */
#include "client/check/StageChart.h"

#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/story/NewEnterScript.h"
#include "client/story/StageMark.h"
#include "client/story/WorldMapRailContainer.h"
#include "client/ui/Backdrop.h"
#include "client/ui/Screens.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Follow.h"

namespace game {

// Null without a Backdrop, or while it has no place yet.
Object* StageChart::Map() const {
    const Backdrop* backdrop = object().component<Backdrop>();
    return backdrop ? backdrop->Place() : nullptr;
}

// Hides the other main cameras, such as the lobby's. The marks are placed by what the main camera sees, so it must be
// the camera of the map.
void StageChart::HideOtherCameras() {
    // The cameras are remembered here because onDisabled must show the same ones again.
    for (Object& camera : objectsWithTag("MainCamera"))
        if (camera.parent() != Map()) otherCameras.emplace_back(camera);
    for (auto& camera : otherCameras) camera->hide();
}

void StageChart::onDisabled() {
    // A camera may have been destroyed in the meantime, so each reference is tested.
    for (auto& camera : otherCameras)
        if (camera) camera->show();
    otherCameras.clear();
    clearSlots(marks);
    // No difficulty equals -1, so the next frame with a map draws the marks anew.
    shownDifficulty = -1;
}

void StageChart::Initialize() { HideOtherCameras(); }

void StageChart::onFrame() {
    if (!difficulty || !Map() || difficulty->CurrentDifficulty == shownDifficulty) return;
    shownDifficulty = difficulty->CurrentDifficulty;
    ShowMarks();
    ShowStage();
}

void StageChart::ShowMarks() {
    // Without this, each change of difficulty would add a second set of marks over the first.
    clearSlots(marks);
    const auto chosen = static_cast<DUNGEON_DIFFICULTY>(shownDifficulty);
    for (int island = 0; WorldMapRailContainer * rails : Map()->allBelow<WorldMapRailContainer>()) {
        rails->Initialize(++island, chosen);
        for (size_t i = 0; i < rails->rails.size(); i++) {
            Object& copy = cloneBeside(*mark);
            // The third rail of the second island gives "2_3". OnStage depends on this form, with
            // both numbers counted from 1.
            copy.setName(format("{0}_{1}", island, i + 1));
            copy.component<Follow>()->target = rails->rails[i];
            copy.component<StageMark>()->Initialize(*rails, static_cast<int>(i) + 1, chosen);
            copy.show();
            marks.emplace_back(copy);
        }
    }
    if (MeshRenderer* sea = Map()->below<MeshRenderer>())
        if (Material* water = sea->ownMaterial()) water->set("_Scroll", -Map()->transform().position().x);
}

void StageChart::ShowStage() {
    if (stage) stage->Initialize(WORLD_TYPE::DUNGEON, act, number, static_cast<DUNGEON_DIFFICULTY>(shownDifficulty));
}

// The button must sit on the mark itself, since its object's name is split: "2_3" is act 2, stage
// 3.
void StageChart::OnStage(Button* chosen) {
    const std::string& name = chosen->object().name();
    const size_t split = name.find('_');
    act = toInt(name.substr(0, split));
    number = toInt(name.substr(split + 1));
    ShowStage();
}

void StageChart::OnClose() { CloseScreen(object()); }

REGISTER(StageChart, Component) {
    FIELDS(mark, difficulty, stage);
    OPERATIONS(Initialize, OnStage, OnClose);
}

} // namespace game
