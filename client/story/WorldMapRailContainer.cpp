/*
 * Shows one act's island at one difficulty: which stages are open, where the cursor stands, why a
 * locked act is locked, and how the land is coloured. A stage counts as open when user() returns a
 * StageInfo for it, and an act when its stage 1 is open. Initialize comes first, since it stores
 * the act, the difficulty and `bClosed` that the other methods read, and registers a mark for each
 * stage with the grid's WorldRailTouchScript. That script reads the opacity set by SetRailAlpha,
 * and calls OpenStageFromTouch when an open stage's mark is pressed.
 */
#include "client/story/WorldMapRailContainer.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Stages.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/UserDataManager.h"
#include "client/places/PlaceGround.h"
#include "client/presentation/ParticleTerminator.h"
#include "client/records/UserInfo.h"
#include "client/story/WorldInfoScript.h"
#include "client/story/WorldMapGrid.h"
#include "client/story/WorldRailTouchScript.h"
#include "engine/base/Text.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

using enum DUNGEON_DIFFICULTY;

static Shared<StageInfo> stageOf(int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    return user().GetStageInfo(WORLD_TYPE::DUNGEON, act, stage, difficulty);
}

Color WorldMapRailContainer::GetBGColor(DUNGEON_DIFFICULTY difficulty) const {
    return difficulty == HELL ? hellColor : bgColor;
}

void WorldMapRailContainer::Initialize(int act, DUNGEON_DIFFICULTY difficult) {
    currentDifficult = difficult;
    Act = act;
    // Must be known before ShowRails and ShowColours run, since both read it.
    bClosed = !stageOf(Act, 1, difficult);
    ShowRails();
    setShown(closed_object, bClosed);
    if (bClosed) ShowCondition();

    const bool isHell = difficult == HELL;
    setShown(railContainerObject, !isHell);
    setShown(bossIconObject, !isHell);
    setShown(hellIconObject, isHell);
    if (isHell) setShown(LandEffect, false);
    // Comes after the lines above, because it hides the hell icon that they may just have shown.
    if (bClosed) SetClosed();
    ShowColours();

    WorldMapGrid* grid = object().above<WorldMapGrid>();
    WorldRailTouchScript* touches = grid ? grid->railTouchScript.get() : nullptr;
    // A locked act gets no marks at all. In an open act locked stages get one too, so that a touch
    // can tell what opens them.
    if (!touches || bClosed) return;
    if (isHell) touches->AddTouch(*this, Act, 1, HELL, hellIconObject.get());
    else
        for (size_t i = 0; i < rails.size(); i++)
            touches->AddTouch(*this, Act, static_cast<int>(i) + 1, difficult, rails[i].get());
}

void WorldMapRailContainer::ShowRails() {
    setShown(cursor, false);
    // Each open stage takes the cursor from the one before, so it ends at the last open one: with
    // stages 1 to 3 open, it becomes a child of rails[2].
    for (size_t i = 0; i < rails.size(); i++) {
        const bool open = !bClosed && stageOf(Act, static_cast<int>(i) + 1, currentDifficult);
        setShown(rails[i], open);
        if (!open || !cursor || !rails[i]) continue;
        cursor->show();
        cursor->setParent(*rails[i], Place::Local);
        cursor->transform().setLocalPosition({});
    }
    // Stage 8 is taken as the act's last one; once it is cleared, there is no next stage to point
    // at.
    const auto last = stageOf(Act, 8, currentDifficult);
    if (last && last->clear) setShown(cursor, false);
}

void WorldMapRailContainer::ShowCondition() {
    Object* label = closed_object ? closed_object->find("ConditionLabel") : nullptr;
    if (!label) return;
    const auto& tables = GameDataTable::Instance();
    std::string why = localized("Text_ScheduledUpdates");
    // An id of 0 means that the tables name no stage to clear first, and the text about scheduled
    // updates stays.
    if (const int id = tables.GetStageOpendKey(WORLD_TYPE::DUNGEON, Act, 1, currentDifficult)) {
        const auto first = tables.GetWorldDungeonInfo(id);
        why = localized("Text_DungeonClearCondition", memberText<"Text_Difficulty_">(first.difficulty),
                        localized("Text_StageName_Act_" + std::to_string(first.act)));
    }
    for (WorldText* text : label->allBelow<WorldText>(Hidden::Include)) text->text = why;
}

void WorldMapRailContainer::SetClosed() {
    setShown(hellIconObject, false);
    setShown(LandEffect, false);
    setShown(hellIconEffect, false);
}

void WorldMapRailContainer::ShowColours() {
    PlaceGround* land = object().below<PlaceGround>(Hidden::Include);
    if (!land) return;
    const Color color = currentDifficult == HELL ? hellMapColor : MapColor;
    land->set("_GrayValue", bClosed ? 1.0f : 0.0f);
    land->set("_Color", Vector4{color.r, color.g, color.b, color.a});
}

static void setMaterialAlpha(MeshRenderer* renderer, float alpha) {
    Material* material = renderer ? renderer->ownMaterial() : nullptr;
    if (!material) return;
    Color color = material->color();
    color.a = alpha;
    material->setColor(color);
}

// The marks are opaque at distance 0, half transparent at 0.25 and gone from 0.5 on, halfway to
// the next island. The distance must not be negative, or the opacity would exceed 1.
void WorldMapRailContainer::SetRailAlpha(float distance) {
    alpha = 1 - std::min(1.0f, 2 * distance);
    for (auto& rail : rails)
        if (rail) setMaterialAlpha(rail->component<MeshRenderer>(), alpha);
    if (cursor) setMaterialAlpha(cursor->component<MeshRenderer>(), alpha);
    if (hellIconObject)
        for (MeshRenderer* part : hellIconObject->allBelow<MeshRenderer>(Hidden::Include))
            setMaterialAlpha(part, alpha);
    ShowColours(); // repeated here, since PlaceGround::set has no effect before the ground's first frame
}

void WorldMapRailContainer::PlayLandEffect() {
    auto& effect = currentDifficult == HELL ? hellIconEffect : LandEffect;
    if (effect) effect->Play();
}
// Picks the effect by the present difficulty, as PlayLandEffect does. Call it before Initialize
// changes the difficulty, or it would end the other effect.
void WorldMapRailContainer::StopLandEffect() {
    auto& effect = currentDifficult == HELL ? hellIconEffect : LandEffect;
    if (effect) effect->PlzDestroy();
}

bool WorldMapRailContainer::IsOpen(int stage) const { return stageOf(Act, stage, currentDifficult) != nullptr; }

// Checks the stage at the panel's difficulty, which is also the one that decides what opens. At
// HELL the act has a single entrance, so the stage number is not passed on.
void WorldMapRailContainer::OpenStageFromTouch(int stage) {
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    WorldInfoScript* panel = hub ? WorldMapScript::GetWorldInfo() : nullptr;
    if (bClosed || !panel || !stageOf(Act, stage, panel->DIFFICULT())) return;
    if (panel->DIFFICULT() == HELL) panel->OpenHellDungeon();
    else hub->OpenBattleInfo(WORLD_TYPE::DUNGEON, Act, stage, panel->DIFFICULT());
    if (WorldMapGrid* grid = object().above<WorldMapGrid>()) grid->SetCurrentAct(Act);
}

REGISTER(WorldMapRailContainer, Component) {
    FIELDS(railContainerObject, rails, closed_object, cursor, bossIconObject, hellIconObject, hellIconEffect,
           LandEffect, bgColor, MapColor, hellColor, hellMapColor);
}

} // namespace game
