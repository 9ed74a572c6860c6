#include "client/story/WorldMapGrid.h"

#include <algorithm>
#include <cmath>

#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Stages.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/StageProgress.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/places/PlaceGround.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/story/RewardSummaryScript.h"
#include "client/story/WorldInfoScript.h"
#include "client/story/WorldMapRailContainer.h"
#include "client/story/WorldRailTouchScript.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/input/Input.h"
#include "engine/widgets/Localization.h"

namespace game {

// Share of the screen's width. If the finger moves farther in a single frame, the map goes on to the next island.
constexpr float dragShare = 3 / 256.0f;
// Share of the screen's width. A touch that moves less than this is a click.
constexpr float clickShare = 1 / 256.0f;

WorldInfoScript* WorldMapGrid::Panel() const {
    return UtilFunctions::GetWorldMapScript() ? WorldMapScript::GetWorldInfo() : nullptr;
}

WorldMapRailContainer* WorldMapGrid::containerOf(int index) const {
    const auto at = static_cast<size_t>(index);
    return at < worldMapActs.size() && worldMapActs[at]
               ? worldMapActs[at]->below<WorldMapRailContainer>(Hidden::Include)
               : nullptr;
}

static void showLobbyCamera(bool on) {
    if (WorldMapScript* hub = UtilFunctions::GetWorldMapScript())
        if (Object* camera = hub->GetMainCamera()) camera->show(on);
}
void WorldMapGrid::onEnabled() { showLobbyCamera(false); }
void WorldMapGrid::onDisabled() { showLobbyCamera(true); }

void WorldMapGrid::Initialize(bool bFirstEnter) {
    WorldInfoScript* panel = Panel();
    if (!panel) return;
    if (bFirstEnter) {
        int act = PlayerPrefsScript::GetInt("LastAct", 0);
        int difficulty = PlayerPrefsScript::GetInt("LastDifficult", 0);
        if (act == 0) // nothing is stored on a new device: the map opens at the player's next stage
            if (const auto next = nextStoryStage(user())) {
                act = next->act;
                difficulty = static_cast<int>(next->difficulty);
            }
        panel->SetAct(std::clamp(act, 1, std::max(1, static_cast<int>(worldMapActs.size()))));
        panel->SetDiffcult(static_cast<DUNGEON_DIFFICULTY>(std::clamp(difficulty, 0, 2)), true);
    } else {
        panel->SetAct(SCROLL_ACT());
    }
    panel->SetChapter(GameDataTable::Instance().GetChapterFromAct(panel->ACT()));
    SetCurrentAct(panel->ACT());

    if (!railTouchScript) railTouchScript = panel->object().below<WorldRailTouchScript>(Hidden::Include);
    if (railTouchScript) railTouchScript->Clear();
    for (int i = 0; i < static_cast<int>(worldMapActs.size()); i++)
        if (WorldMapRailContainer* rails = containerOf(i)) rails->Initialize(i + 1, panel->DIFFICULT());
    const WorldMapRailContainer* current = containerOf(panel->ACT() - 1);
    if (current && !current->CLOSED())
        for (int i = 0; i < static_cast<int>(worldMapActs.size()); i++)
            if (WorldMapRailContainer* rails = containerOf(i)) {
                if (rails == current) rails->PlayLandEffect();
                else rails->StopLandEffect();
            }
    panel->object().show();
    curScroll = destScroll;
    Reposition();
    oldCurrentActIndex = -1;
    UpdateWorldMap();
    if (panel->RewardSummary) panel->RewardSummary->CalculatValue();
    start(TellNewStages());
    bInitialized = true;
}

// ---- Scrolling ----

struct Acts {
    int start, end;
};
static Acts actsOf(const WorldInfoScript& panel) {
    const auto& tables = GameDataTable::Instance();
    return {tables.GetStartActFromChapter(panel.CHAPTER()), tables.GetEndActFromChapter(panel.CHAPTER())};
}

// Returns the scroll position of the chapter's last island. The first one is at 0.
static float lastIsland(const WorldInfoScript& panel) {
    const auto [start, end] = actsOf(panel);
    return static_cast<float>(end - start);
}

int WorldMapGrid::SCROLL_ACT() {
    const WorldInfoScript* panel = Panel();
    if (!panel) return 1;
    destScroll = std::clamp(std::trunc(destScroll), 0.0f, lastIsland(*panel));
    return actsOf(*panel).start + static_cast<int>(destScroll);
}

void WorldMapGrid::SetScrollAct(int act) {
    const WorldInfoScript* panel = Panel();
    if (!panel) return;
    const auto [start, end] = actsOf(*panel);
    destScroll = static_cast<float>(std::clamp(act, start, end) - start);
}

void WorldMapGrid::SetCurrentAct(int destAct) {
    SetScrollAct(destAct);
    if (WorldInfoScript* panel = Panel()) panel->SetAct(destAct);
}

void WorldMapGrid::OnNoInput(bool) {
    if (const WorldInfoScript* panel = Panel()) SetScrollAct(panel->ACT());
    bDrag = bDragMove = false;
}

bool WorldMapGrid::CanOtherClick() const {
    return std::abs(totalMoving) < clickShare * static_cast<float>(Graphics::width());
}

void WorldMapGrid::onFrame() {
    if (!bInitialized || !Panel()) return;
    Reposition();
    DragCheck();
    if (curScroll < 0 || curScroll > lastIsland(*Panel())) moving *= 0.5f; // slower beyond the first and last island
    curScroll += moving * scrollScale;
    moving *= accel;
    if (!bDrag) curScroll = mix(curScroll, destScroll, 0.1f);
    UpdateWorldMap();
}

void WorldMapGrid::DragCheck() {
    if (Tutorial::IsPlayingTutorial()) {
        totalMoving = 0;
        return;
    }
    // A stage's mark that is hidden while it is pressed does not report the release, so isPressed alone is not enough.
    if (!railTouchScript || !railTouchScript->isPressed || !Input::pointerIsDown()) {
        if (bDragMove) destScroll = curScroll + (bLastMoveToLeft ? 0.0f : 1.0f); // SCROLL_ACT() rounds it
        bDrag = bDragMove = false;
        Panel()->SetAct(SCROLL_ACT());
        return;
    }
    const Vector2 pointer = Input::pointer();
    if (!std::exchange(bDrag, true)) {
        lastPosition = pointer;
        totalMoving = 0;
        bDragMove = false;
        return;
    }
    moving = lastPosition.x - pointer.x;
    lastPosition = pointer;
    totalMoving += moving;
    if (std::abs(moving) > dragShare * static_cast<float>(Graphics::width())) {
        // The islands follow the finger: when it moves to the right, the map scrolls to the islands on the left.
        bLastMoveToLeft = moving < 0;
        bDragMove = true;
    }
}

void WorldMapGrid::InitActForChapter(int start, int end) {
    for (int i = 0; i < static_cast<int>(worldMapActs.size()); i++)
        if (auto& island = worldMapActs[static_cast<size_t>(i)]) island->show(i + 1 >= start && i + 1 <= end);
}

void WorldMapGrid::Reposition() {
    const auto [start, end] = actsOf(*Panel());
    if (!ignore_reposition_test) InitActForChapter(start, end);
    for (int act = start; act <= end && act <= static_cast<int>(worldMapActs.size()); act++) {
        auto& island = worldMapActs[static_cast<size_t>(act - 1)];
        if (!island) continue;
        const float x = (static_cast<float>(act - start) - curScroll) * distance_side;
        island->transform().setLocalPosition({x, 0, std::abs(x * distance_depth)});
        const float aside = clamp01(std::abs(x) / distance_side);
        if (PlaceGround* land = island->below<PlaceGround>(Hidden::Include)) {
            land->object().show(std::abs(x) < 1.8f * distance_side); // islands farther away are outside the picture
            land->set("_TimerValue0", aside);
        }
        if (WorldMapRailContainer* rails = containerOf(act - 1)) rails->SetRailAlpha(aside);
    }
    if (Material* sea = backgroundRenderer ? backgroundRenderer->ownMaterial() : nullptr) {
        sea->set("_Scroll", curScroll * distance_side);
        sea->set("_Isles", static_cast<float>(end - start + 1));
    }
}

void WorldMapGrid::UpdateWorldMap() {
    const WorldInfoScript* panel = Panel();
    if (!panel || !backgroundRenderer || panel->ACT() - 1 == oldCurrentActIndex) return;
    if (WorldMapRailContainer* old = containerOf(oldCurrentActIndex)) old->StopLandEffect();
    oldCurrentActIndex = panel->ACT() - 1;
    WorldMapRailContainer* rails = containerOf(oldCurrentActIndex);
    if (!rails) return;
    if (Material* sea = backgroundRenderer->ownMaterial()) sea->setColor(rails->GetBGColor(panel->DIFFICULT()));
    if (!rails->CLOSED()) rails->PlayLandEffect();
}

// ---- New stages ----

Task<> WorldMapGrid::TellNewStages() {
    if (isTelling) co_return;
    const During telling(isTelling);
    const auto rows = GameDataTable::Instance().GetAllDungeonInfo();
    WorldDungeonRewardData opened;
    for (auto& row : rows) {
        auto stage = user().GetStageInfo(row.world, row.act, row.stage, row.difficulty);
        if (!stage) continue;
        // An act whose first stage is already won is not announced: the player has reached the act from the result
        // screen of a battle, without opening the map.
        if (row.stage == 1 && stage->bNewStage && !stage->clear) {
            const std::string news =
                localized("Text_World_NewStage", localized("Text_StageName_Act_" + std::to_string(row.act)),
                          memberText<"Text_Difficulty_">(row.difficulty));
            co_await MessageBox::Tell(news);
            opened = row;
            // While the message was open, an answer of the server may have replaced the records.
            stage = user().GetStageInfo(row.world, row.act, row.stage, row.difficulty);
            if (!stage) continue;
        }
        stage->bNewStage = false;
    }
    WorldInfoScript* panel = Panel();
    if (!panel || opened.act == 0 || opened.world != panel->WORLD() || !isActive()) co_return;
    if (opened.difficulty != panel->DIFFICULT()) panel->ChangeDifficulty(opened.difficulty, true);
    SetCurrentAct(opened.act);
}

REGISTER(WorldMapGrid, Component) {
    FIELDS(worldMapActs, backgroundRenderer, railTouchScript, ignore_reposition_test, distance_side, distance_depth,
           scrollScale, accel);
    OPERATIONS(Initialize, OnGoLeft, OnGoRight, OnNoInput);
}

} // namespace game
